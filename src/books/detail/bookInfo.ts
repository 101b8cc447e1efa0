/*
 * Works out the facts shown for a book, row by row, along with the label and icon of each row.
 * bookInfoOf is the way in: totals and loans go to their own functions because they may give two
 * facts or a coloured one, and the other rows get a single text from textOf. An empty text means
 * unknown and yields no fact, while a dash is a real value that keeps its row in view.
 */
import { faCalendar, faClock } from "@fortawesome/free-regular-svg-icons";
import {
  faBarcode,
  faBook,
  faGlobe,
  faHourglassHalf,
  faLanguage,
  faMicrophone,
  faPaintbrush,
  faReceipt,
  faRuler,
  faRulerHorizontal,
  type IconDefinition,
} from "@fortawesome/free-solid-svg-icons";
import type { BookModel } from "@/model/books/BookModel";
import { bookTypeLabel } from "@/model/books/BookType";
import { pageTypeLabel } from "@/model/books/PageType";
import { parsePublicationDate, publicationDateToDate } from "@/model/books/publicationDate";
import { formatPriceTotalsByCurrency } from "@/model/books/purchaseTotals";
import { rentalDueColor, rentalDueText } from "@/model/books/rentalDueText";
import { daysBetween } from "@/model/calendarDays";
import type { BookInfoRow } from "@/model/settings/settingsOptions";
import { formatUserDate } from "@/text/dates";
import { formatProgressValue } from "@/text/progress";
import type { TextKey } from "@/text/textKeys";
import { lookupText, translate } from "@/text/texts";

/** One fact about a book. */
interface BookInfo {
  label: string;
  value: string;
  color?: string;
}

/**
 * The two rows left out here get their labels in bookInfoRowLabel. As the type is a full Record, a
 * new kind of row does not compile until it has a label.
 */
const LABELS: Record<Exclude<BookInfoRow, "isbn" | "createdAt">, TextKey> = {
  bookType: "books.type.titleShort",
  pageType: "page.type.titleShort",
  totalPages: "page.totalPage",
  translators: "books.input.info.translators",
  illustrators: "books.input.info.illustrators",
  narrators: "books.input.info.narrators",
  language: "books.input.info.language",
  publicationDate: "books.input.info.publicationDate",
  rental: "books.rentals.title",
  purchase: "books.purchases.title",
};

export function bookInfoRowLabel(row: BookInfoRow): string {
  if (row === "isbn") return "ISBN";
  return row === "createdAt" ? lookupText("createdAt") : translate(LABELS[row]);
}

export const bookInfoIcons: Record<BookInfoRow, IconDefinition> = {
  bookType: faBook,
  pageType: faRuler,
  totalPages: faRulerHorizontal,
  isbn: faBarcode,
  translators: faLanguage,
  illustrators: faPaintbrush,
  narrators: faMicrophone,
  language: faGlobe,
  publicationDate: faCalendar,
  rental: faHourglassHalf,
  purchase: faReceipt,
  createdAt: faClock,
};

/** What a book has for a row of its page: nothing where it is not known, and two facts for a timed book with pages. */
export function bookInfoOf(row: BookInfoRow, book: BookModel, dateFormat: string): BookInfo[] {
  if (row === "totalPages") return totals(book);
  if (row === "rental") return [loan(book)];
  // With at least one purchase the value is a sum, so the label changes from purchases to total
  // price.
  const isPriced = row === "purchase" && book.purchases.length > 0;
  const label = isPriced ? translate("books.purchases.totalPrice") : bookInfoRowLabel(row);
  const value = textOf(row, book, dateFormat);
  // This is where unknown values vanish, such as an empty ISBN or a list of no narrators, which
  // joins to an empty text.
  return value === "" ? [] : [{ label, value }];
}

function textOf(
  row: Exclude<BookInfoRow, "totalPages" | "rental">,
  book: BookModel,
  dateFormat: string,
): string {
  switch (row) {
    case "bookType":
      return bookTypeLabel(book.bookType);
    case "pageType":
      return pageTypeLabel(book.pageType);
    case "publicationDate":
      return publicationText(book.publicationDate, dateFormat);
    case "purchase":
      // The dash keeps the cell of a book without purchases, and with it the way to the purchase
      // log.
      return book.purchases.length === 0 ? "-" : formatPriceTotalsByCurrency(book.purchases);
    case "createdAt":
      return formatUserDate(book.createdAt, dateFormat);
    case "isbn":
    case "language":
      return book[row];
    // What remains are the rows of people: translators, illustrators and narrators, whose names in
    // the row and in the book are the same.
    default:
      return book[row].join(", ");
  }
}

/**
 * Formats only a full, real date and gives back any other text unchanged. JavaScript rolls a day
 * that does not exist into the next month: 31 February 2020 becomes 2 March, so the month no
 * longer matches the one typed.
 */
function publicationText(text: string, dateFormat: string): string {
  const parts = parsePublicationDate(text);
  const date = publicationDateToDate(parts);
  // A 31st of February stays as it was typed.
  const isDay = parts.year >= 1 && date.getMonth() + 1 === parts.month && date.getDate() === parts.day;
  return isDay ? formatUserDate(date, dateFormat) : text;
}

/**
 * For books counted in pages or episodes, totalPage is that count. For other types the pages are
 * in realTotalPage, and a timed book keeps its seconds in totalPage: 60 with a realTotalPage of 90
 * gives 90 pages and 00:01:00. Totals of 0 or less are left out.
 */
function totals({ pageType, totalPage, realTotalPage }: BookModel): BookInfo[] {
  const total = (label: TextKey, unit: string, value: number): BookInfo[] =>
    value > 0
      ? [{ label: translate(label), value: formatProgressValue(unit, value, false, { plural: true }) }]
      : [];
  if (pageType === "PAGE") return total("page.totalPage", "PAGE", totalPage);
  if (pageType === "EPISODE") return total("page.totalEpisode", "EPISODE", totalPage);
  const pages = total("page.totalPage", "PAGE", realTotalPage);
  return pageType === "TIME" ? [...pages, ...total("page.totalTime", "TIME", totalPage)] : pages;
}

function loan(book: BookModel): BookInfo {
  const rental = book.nearestDueRental();
  if (!rental) return { label: translate("books.rentals.title"), value: "-" };
  // Counts from today to the due date, so it is 0 on the day itself and negative once the loan is
  // overdue.
  const daysLeft = daysBetween(new Date(), rental.dueDate());
  return {
    label: translate("books.rentals.statusOnLoan"),
    value: rentalDueText(daysLeft),
    color: rentalDueColor(daysLeft),
  };
}
