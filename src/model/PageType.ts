import { translate } from "@/text/texts";

/** The unit in which a book's positions and totals are counted; "TIME" counts seconds. */
export const PAGE_TYPES = ["PAGE", "PERCENT", "EPISODE", "TIME"] as const;
export type PageType = (typeof PAGE_TYPES)[number];

/** A text that is no type is shown as it is. */
export function pageTypeLabel(type: string): string {
  const isKnown = (PAGE_TYPES as readonly string[]).includes(type);
  return isKnown ? translate(`page.type.${type.toLowerCase()}`) : type;
}
