export const BOOK_TYPES = ["paperBook", "hardCover", "pocketBook", "eBook", "audioBook"] as const;
export type BookType = (typeof BOOK_TYPES)[number];
