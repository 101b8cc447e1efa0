import {
  authorStatCalculator,
  bookTypeStatCalculator,
  episodeStatCalculator,
  pageStatCalculator,
  pageTypeStatCalculator,
  publisherStatCalculator,
  type StatCalculator,
  timeStatCalculator,
} from "@/model/stats/sections";

/** The looks at a year that have a page of their own, under the names of these pages, in their order. */
export const yearSections = {
  by_pages: pageStatCalculator,
  by_episodes: episodeStatCalculator,
  by_time: timeStatCalculator,
  by_book_type: bookTypeStatCalculator,
  by_page_type: pageTypeStatCalculator,
  by_authors: authorStatCalculator,
  by_publishers: publisherStatCalculator,
} satisfies Record<string, StatCalculator>;

export type YearSectionId = keyof typeof yearSections;

/** These compare lengths. They are left out when no reading has such a length. */
export const amountSections: readonly YearSectionId[] = ["by_pages", "by_episodes", "by_time"];
