import type { BookModel } from "@/model/books/BookModel";
import { formatUserDate } from "@/text/dates";
import { formatProgressValue } from "@/text/progress";
import type { BookItemLook } from "./BookItemLook";

/** The figures by which a list is sorted, as they stand with a book. */
export function figuresOfItem(book: BookModel, look: BookItemLook, dateFormat: string): string[] {
  return [
    look.showsTotalLength && lengthText(book),
    look.showsPurchaseDate && book.lastPurchaseDate && formatUserDate(book.lastPurchaseDate, dateFormat),
    look.showsPurchasePrice && book.purchases.at(-1)?.priceText(),
  ].filter((text) => typeof text === "string");
}

/** A book that is read in percent is as long as its pages, where they are known. */
function lengthText({ pageType, totalPage, realTotalPage }: BookModel): string | undefined {
  if (pageType === "TIME") return formatProgressValue("TIME", totalPage, false);
  const unit = pageType === "EPISODE" ? "EPISODE" : "PAGE";
  return realTotalPage > 0 ? formatProgressValue(unit, realTotalPage, false, { plural: true }) : undefined;
}
