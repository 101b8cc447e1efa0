import type { BookModel } from "@/model/books/BookModel";
import { rescaleToTotal } from "@/model/books/rescale";

/** In which form a book is read, and how long it is then. */
export type BookLength = Pick<BookModel, "bookType" | "pageType" | "totalPage" | "realTotalPage">;

/** Gives a book another length. A book half read stays half read, in whatever it is counted; a finished one is at its end. */
export function recountBook(book: BookModel, changes: Partial<BookLength>): void {
  const { bookType, pageType, totalPage, realTotalPage } = book;
  const length = { bookType, pageType, totalPage, realTotalPage, ...changes };
  const previous = { pageType, totalPage };
  // Whoever goes over to percent may say on that occasion how many pages there are.
  if (totalPage === 0 && pageType !== "TIME") previous.totalPage = length.realTotalPage;
  const read = book.latestRead();
  const isDone = read?.status === "DONE";
  // A finished reading keeps the position that was noted last.
  const isNoted = isDone && read.pageLogList.length > 0;
  const position = positionIn(length, previous, isNoted ? read.page : book.curPage);
  const curPage = (isDone && length.totalPage) || position;
  Object.assign(book, length, { curPage });
  if (!read) return;
  Object.assign(read, length, { page: isNoted ? position : curPage });
  for (const log of read.pageLogList) {
    if (log.pageType !== length.pageType) log.page = positionIn(length, previous, log.page);
    log.pageType = length.pageType;
  }
}

type Units = Pick<BookLength, "pageType" | "totalPage">;

function positionIn({ pageType, totalPage }: Units, previous: Units, page: number): number {
  if (pageType === previous.pageType) return page;
  const position = rescaleToTotal(page, totalPage, previous.totalPage);
  // 5 of 19 pages are 26.3 %, and back in pages a hair less than 5.
  return pageType === "PERCENT" ? position : Math.floor(position + 1e-6);
}
