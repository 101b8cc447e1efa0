/** The unit in which a book's positions and totals are counted; "TIME" counts seconds. */
export const PAGE_TYPES = ["PAGE", "PERCENT", "EPISODE", "TIME"] as const;
export type PageType = (typeof PAGE_TYPES)[number];
