/**
 * The list exists at run time and the type is derived from it, so a kind added here extends both.
 */
export const NOTE_TYPES = ["BOOK_CONTENT", "SUMMARY", "THOUGHT", "QUESTION"] as const;
export type NoteType = (typeof NOTE_TYPES)[number];
