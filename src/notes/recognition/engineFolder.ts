/** The version belongs to the name: what lies there is kept for good once it was used. */
export const ENGINE_FOLDER = "assets/later/recognition-7.0.0";
