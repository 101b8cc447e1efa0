import { translate } from "@/text/texts";
import type { BookType } from "./BookType";

/** The unit in which a book's positions and totals are counted; "TIME" counts seconds. */
export const PAGE_TYPES = ["PAGE", "PERCENT", "EPISODE", "TIME"] as const;
export type PageType = (typeof PAGE_TYPES)[number];

/** The units that a book of a type can be counted in. */
export function pageTypesForBookType(bookType: BookType): PageType[] {
  return PAGE_TYPES.filter((type) => type !== "TIME" || bookType === "audioBook");
}

/** A text that is no type is shown as it is. */
export function pageTypeLabel(type: string): string {
  const isKnown = PAGE_TYPES.includes(type as PageType);
  return isKnown ? translate(`page.type.${type.toLowerCase() as Lowercase<PageType>}`) : type;
}
