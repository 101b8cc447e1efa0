import type { BookModel } from "@/model/books/BookModel";
import { rescaleToTotal, wholePosition } from "@/model/books/rescale";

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
  const position = wholePosition(length.pageType, positionIn(length, previous, book.curPage));
  const curPage = (read?.status === "DONE" && length.totalPage) || position;
  Object.assign(book, length, { curPage });
  if (!read) return;
  Object.assign(read, length, { page: curPage });
  for (const log of read.pageLogList) {
    // As it is, and not rounded: whoever goes back to the former unit finds each day as it was.
    if (log.pageType !== length.pageType) log.page = positionIn(length, previous, log.page);
    log.pageType = length.pageType;
  }
}

type Units = Pick<BookLength, "pageType" | "totalPage">;

function positionIn({ pageType, totalPage }: Units, previous: Units, page: number): number {
  return pageType === previous.pageType ? page : rescaleToTotal(page, totalPage, previous.totalPage);
}
