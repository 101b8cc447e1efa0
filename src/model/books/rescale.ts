import type { NoteModel } from "../notes/NoteModel";
import type { BookModel } from "./BookModel";
import type { PageType } from "./PageType";

/** The position at the same share of another total; the start when the old total is not known. */
export function rescaleToTotal(position: number, total: number, previousTotal: number): number {
  if (previousTotal <= 0) return 0;
  const rescaled = (position * total) / previousTotal;
  // Page 16 of 199 would come back from a percentage as 15.999999999999998.
  const whole = Math.round(rescaled);
  return Math.abs(rescaled - whole) < 1e-6 ? whole : rescaled;
}

/** The place of a reader who has come to a position: only percentages have parts. */
export function wholePosition(pageType: PageType, position: number): number {
  // 5 of 19 pages are 26.3 %, and back in pages a hair less than 5.
  return pageType === "PERCENT" ? position : Math.floor(position + 1e-6);
}

/** Gives a note the unit and the total of its book or reading. In another unit its place has another number. */
export function rescaleNote(
  note: NoteModel,
  { pageType, totalPage }: Pick<BookModel, "pageType" | "totalPage">,
): void {
  if (note.pageType !== pageType) {
    note.page = rescaleToTotal(note.page, totalPage, note.totalPage);
    note.pageEnd = rescaleToTotal(note.pageEnd, totalPage, note.totalPage);
  }
  note.pageType = pageType;
  note.totalPage = totalPage;
}
