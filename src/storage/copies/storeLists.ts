/** The stores that whole copies of the data carry from an older database, or merge. What comes from the books is made anew. */
export const integerStores = ["goal_congrats", "purchase_from", "rental_from"];
export const textStores = ["books", "notes", "collections", "series", "yearly_goal", "goal"];
/** Records of "_main": "user" holds the settings. */
export const singleRecords = ["theme", "user", "real_user"];
