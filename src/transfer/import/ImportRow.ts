import type { BookModel } from "@/model/books/BookModel";
import type { BookType } from "@/model/books/BookType";
import { formatYmdSlash } from "@/model/books/publicationDate";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { tagName } from "@/model/groups/tagName";
import type { FieldsOf } from "@/model/mapFields";
import { joinWords, splitWords } from "@/model/words";
import { normalizeEasternDigits, parseDoubleLenient, parseIntLenient } from "@/text/typedNumbers";
import { type ImportDateFormat, parseImportDate } from "./ImportDateFormat";
import type { ImportTable } from "./ImportTable";

/** What a word of the file means here; null until the reader has said so. */
export type WordMap<T> = ReadonlyMap<string, T | null>;

/** How the words and dates of a file are read. */
export interface ImportMeanings {
  bookTypes: WordMap<BookType>;
  statuses: WordMap<ReadStatus>;
  dateFormat: ImportDateFormat;
  /** Where the pictures lie that came with it, by the names that it has for them. */
  covers?: ReadonlyMap<string, string>;
}

/** A book as a row tells it. What the file has no column for is left out. */
export interface ImportedBook {
  /** By which the app knows it that the file comes from, when that was ours. */
  id?: string;
  title: string;
  fields: FieldsOf<BookModel>;
  /** By name. */
  collections?: string[];
  series?: string;
}

const MOST_STARS = 5;

/** One row of the file, whose cells are asked for by what they hold. */
export class ImportRow {
  constructor(
    private readonly table: ImportTable,
    private readonly index: number,
    private readonly meanings: ImportMeanings,
    readonly createdAt: number,
  ) {}

  text(field: string): string {
    return this.table.cell(field, this.index)?.trim() ?? "";
  }

  /** "320", "320.0" and "1,320" are whole numbers; what is none is 0. */
  integer(field: string): number {
    const plain = this.text(field).replaceAll(/,(?=\d{3}(?!\d))/g, "");
    return Math.max(0, parseIntLenient(plain.replace(/\.\d*$/, "")) ?? 0);
  }

  decimal(field: string): number {
    return Math.max(0, parseDoubleLenient(this.text(field)) ?? 0);
  }

  /** 0 where nobody knows. */
  pages(): number {
    return this.integer("total_page");
  }

  star(): number {
    return Math.min(MOST_STARS, this.decimal("star"));
  }

  /** To the nearest half. */
  roundedStar(): number {
    return Math.round(this.star() * 2) / 2;
  }

  /** In milliseconds; 0 for no date. */
  time(field: string): number {
    return this.dateOf(this.text(field))?.getTime() ?? 0;
  }

  dateOf(text: string): Date | null {
    return parseImportDate(this.meanings.dateFormat, text);
  }

  publicationDate(): string {
    const date = this.dateOf(this.text("publication_date"));
    return date
      ? formatYmdSlash({ year: date.getFullYear(), month: date.getMonth() + 1, day: date.getDate() })
      : "";
  }

  status(): ReadStatus | null {
    return this.meanings.statuses.get(this.text("status")) ?? null;
  }

  bookType(): BookType | undefined {
    if (!this.has("book_type")) return undefined;
    return this.meanings.bookTypes.get(this.text("book_type")) ?? "paperBook";
  }

  names(field: string, separator = ","): string[] {
    return splitWords(this.text(field), separator);
  }

  isbn(): string {
    return normalizeEasternDigits(this.text("isbn"))
      .replaceAll(/[^0-9Xx]/g, "")
      .toUpperCase();
  }

  /** From the web, or one that came along: any other path would name a file of this device, which goes with the book. */
  image(): string {
    const image = this.text("image");
    return /^https?:\/\//i.test(image) ? image : (this.meanings.covers?.get(image) ?? "");
  }

  /** "Science fiction, Space" becomes "#Sciencefiction #Space". */
  tags(separator: string | RegExp = ","): string {
    return joinWords(this.text("tags").split(separator).map(tagName).filter(Boolean));
  }

  /** Without the tags of web pages. */
  comment(): string {
    return this.text("comment")
      .replaceAll(/<br\s*\/?>/gi, "\n")
      .replaceAll(/<\/?[a-z][^>]*>/gi, "");
  }

  private has(field: string): boolean {
    return this.table.columnIndexOf(field) >= 0;
  }
}
