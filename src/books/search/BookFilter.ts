import { BOOK_TYPES, type BookType } from "@/model/books/BookType";
import type { ReadStatus } from "@/model/books/ReadStatus";

/** Which books a search finds, in the order in which they can be chosen. */
export interface BookFilter {
  statuses: readonly ReadStatus[];
  bookTypes: readonly BookType[];
}

export const everyBook: BookFilter = {
  statuses: ["NOT_STARTED", "READING", "DONE", "PAUSE", "GIVE_UP"],
  bookTypes: BOOK_TYPES,
};
