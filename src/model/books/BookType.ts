import { translate } from "@/text/texts";

export const BOOK_TYPES = ["paperBook", "hardCover", "pocketBook", "eBook", "audioBook"] as const;
export type BookType = (typeof BOOK_TYPES)[number];

/** A text that is no type is shown as it is. */
export function bookTypeLabel(type: string): string {
  return BOOK_TYPES.includes(type as BookType) ? translate(`books.type.${type as BookType}`) : type;
}
