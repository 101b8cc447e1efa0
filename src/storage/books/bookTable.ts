import { barcodeOfIsbn } from "@/model/books/isbn";
import { plainName } from "@/model/books/sameBook";
import type { JsonMap } from "@/model/JsonMap";
import { daysOfBook } from "@/model/stats/daysOfBook";
import { splitWords } from "@/model/words";
import { fields, StoreTable } from "../StoreTable";

/** Puts the days of a book, which a column of its table holds, into the table of all days. */
const keepDays = (from: string, key: string) =>
  `insert into book_days select one.value ->> 0, one.value ->> 1, one.value ->> 2, ${key} from ${from} as one where true on conflict do nothing`;

const forgetDays = "delete from book_days where book = old.key";

export const bookTable = new StoreTable("books", "text", {
  filters: {
    ...fields("status_list", "wishlist", "book_type", "last_read_done_date", "series_key", "collection_keys"),
    tags: (book) => splitWords(book.tags ?? ""),
    is_purchased: (book) => (book.purchases ?? []).length > 0,
  },
  lookups: {
    ...fields("image", "link"),
    isbn: (book) => barcodeOfIsbn(book.isbn ?? ""),
    plain_title: (book) => plainName(book.title ?? ""),
  },
  others: {
    ...fields("publisher", "last_read_end_date", "nearest_return_due_date"),
    days: (book) => JSON.stringify(daysOfBook(book)),
  },
  sorts: {
    ...fields(
      "created_at",
      "updated_at",
      "title",
      "real_total_page",
      "last_read_done_star",
      "last_give_up_date",
    ),
    ...fields("last_purchase_date", "last_purchase_price", "last_finished_read_date"),
    finished_or_never: (book) => book.last_finished_read_date ?? Number.POSITIVE_INFINITY,
    authors_ascending: (book) => authorText(book, asWritten),
    authors_descending: (book) => authorText(book, asWritten, true),
    family_names_ascending: (book) => authorText(book, lastWordFirst),
    family_names_descending: (book) => authorText(book, lastWordFirst, true),
  },
  otherSorts: {
    ...fields("first_read_start_date", "first_read_done_date"),
    series_number: (book) => (book.series_number ?? 0) + (book.series_number_decimal ?? 0),
  },
  texts: fields(
    "title",
    "publisher",
    "tags",
    "isbn",
    "image",
    "authors",
    "translators",
    "illustrators",
    "narrators",
  ),
  sources: { days: ["reads", "purchases", "rentals"] },
  // Written with the books, so that no kill in between parts them. `BookDayRepo` asks them.
  alongside: [
    "create table if not exists book_days (kind text, day text, nth integer, book text, primary key (kind, day, book, nth)) without rowid",
    "create index if not exists book_days_of on book_days (book)",
    "delete from book_days",
    keepDays("books, json_each(days)", "books.key"),
  ],
  triggers: [
    `create temp trigger if not exists "days of a new book" after insert on main.books begin ${keepDays("json_each(new.days)", "new.key")}; end`,
    `create temp trigger if not exists "days of a changed book" after update of days on main.books when old.days is not new.days begin ${forgetDays}; ${keepDays("json_each(new.days)", "new.key")}; end`,
    `create temp trigger if not exists "days of a deleted book" after delete on main.books begin ${forgetDays}; end`,
  ],
});

/** A book with several authors stands where the first of them does, in the direction of the order. */
function authorText({ authors }: JsonMap, form: (name: string) => string, descending = false): string {
  const names: string[] = (authors ?? []).map(form).sort();
  return (descending ? names.reverse() : names).join(",");
}

function asWritten(name: string): string {
  return name;
}

/** "Ann Lee Park" becomes "Park Ann Lee". */
function lastWordFirst(name: string): string {
  const words = name.split(/\s+/).filter((word) => word !== "");
  return words.length < 2 ? name : [words.pop(), ...words].join(" ");
}
