import { AnalyticsService } from "@/cloud/AnalyticsService";
import type { YearPurchaseEntry } from "@/model/stats/bookEntries";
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
import { purchaseByBookType, purchaseByPlace } from "@/model/stats/yearPurchases";
import { pushPage } from "@/ui/navigation/navigator";
import type { YearOfBooks } from "./useYearOfBooks";

/** The finished books of a year by their length. A look is left out when none has such a length. */
const lengthSections = {
  by_pages: pageStatCalculator,
  by_episodes: episodeStatCalculator,
  by_time: timeStatCalculator,
} satisfies Record<string, StatCalculator>;

/** The looks at the finished books of a year, in their order. */
export const readSections = {
  ...lengthSections,
  by_book_type: bookTypeStatCalculator,
  by_page_type: pageTypeStatCalculator,
  by_authors: authorStatCalculator,
  by_publishers: publisherStatCalculator,
} satisfies Record<string, StatCalculator>;

/** The looks at what was bought. */
export const purchaseSections = {
  purchase_by_book_type: purchaseByBookType,
  purchase_by_place: purchaseByPlace,
} satisfies Record<string, StatCalculator<YearPurchaseEntry>>;

export type ReadSectionId = keyof typeof readSections;
export type PurchaseSectionId = keyof typeof purchaseSections;
export type YearSectionId = ReadSectionId | PurchaseSectionId;

export const isLengthSection = (id: YearSectionId) => id in lengthSections;
export const isPurchaseSection = (id: YearSectionId): id is PurchaseSectionId => id in purchaseSections;

/** Each look has a page of its own. */
export function openYearSection(id: YearSectionId, year: YearOfBooks): void {
  const ofReads = isLengthSection(id) ? "books_by_pages" : "books_with_sections";
  AnalyticsService.logScreenView(`${isPurchaseSection(id) ? "purchase_by_sections" : ofReads}_${id}`);
  void pushPage("year_section", { ...year, section: id });
}
