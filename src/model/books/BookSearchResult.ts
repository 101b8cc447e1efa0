import { isHttpUrl } from "@/text/links";
import type { JsonMap } from "../JsonMap";
import type { KeyedRecord } from "../KeyedRecord";
import { type FieldsOf, type MapFields, writeFields } from "../mapFields";
import type { BookModel } from "./BookModel";
import { formatYmdSlash, type PublicationDate, parsePublicationDate } from "./publicationDate";
import type { SearchSource } from "./SearchSource";

const FIELDS = {
  title: "title",
  detail_link_list: "detailLinks",
  image: "image",
  detail_image: "detailImage",
  authors: "authors",
  translators: "translators",
  illustrators: "illustrators",
  narrators: "narrators",
  publisher: "publisher",
  isbn: "isbn",
  description: "description",
  page: "page",
  categories: "categories",
  language: "language",
  publication_date: "publicationDate",
} as const satisfies MapFields<BookSearchResult>;

const TEXT_FIELDS = ["title", "publisher", "isbn", "description", "language"] as const;
const LISTS = ["authors", "translators", "illustrators", "narrators", "categories"] as const;
/** A page count above it is none. */
const MOST_PAGES = 100_000;

/** A book that an on-line search found, or one of the reader's own among them. */
export class BookSearchResult {
  /** Who found it; nobody for a book of the reader. */
  source: SearchSource | null = null;
  title = "";
  /** The pages of the store that tell more about the book, in the order in which they are fetched. */
  detailLinks: string[] = [];
  image = "";
  /** The larger cover of the detail page. */
  detailImage = "";
  authors: string[] = [];
  translators: string[] = [];
  illustrators: string[] = [];
  narrators: string[] = [];
  publisher = "";
  isbn = "";
  description = "";
  page = 0;
  categories: string[] = [];
  language = "";
  publicationDate: PublicationDate = { year: 0, month: 0, day: 0 };
  /** The same book on the reader's shelf. */
  localBook: KeyedRecord<string, BookModel> | null = null;

  constructor(fields: FieldsOf<BookSearchResult> = {}) {
    Object.assign(this, fields);
    this.image = withHttps(this.image);
    this.detailImage = withHttps(this.detailImage);
    this.detailLinks = this.detailLinks.map(withHttps);
    this.isbn = this.isbn.replaceAll("-", "");
    this.categories = [...new Set(this.categories)];
  }

  /** Reads what a parser script answered. It comes from elsewhere: a field of another kind is left out. */
  static fromJson(map: JsonMap): BookSearchResult {
    const fields: FieldsOf<BookSearchResult> = {};
    for (const name of TEXT_FIELDS) fields[name] = textIn(map[name]);
    for (const name of LISTS) fields[name] = textsIn(map[name]);
    const page = Math.trunc(Number(map.page ?? 0));
    return new BookSearchResult({
      ...fields,
      // A path would name a file of the reader.
      detailLinks: textsIn(map.detail_link_list).filter(isHttpUrl),
      image: linkIn(map.image),
      detailImage: linkIn(map.detail_image),
      page: page > 0 && page < MOST_PAGES ? page : 0,
      publicationDate: parsePublicationDate(textIn(map.publication_date)),
    });
  }

  static fromBook(book: KeyedRecord<string, BookModel>): BookSearchResult {
    const { title, link, image, authors, translators, illustrators, narrators, ...rest } = book.value;
    const { publisher, isbn, description, totalPage, language, publicationDate } = rest;
    return new BookSearchResult({
      title,
      image,
      authors,
      translators,
      illustrators,
      narrators,
      publisher,
      isbn,
      description,
      language,
      detailLinks: [link],
      detailImage: image,
      page: totalPage,
      publicationDate: parsePublicationDate(publicationDate),
      localBook: book,
    });
  }

  /** The page of the store that readers can look at. */
  get detailLink(): string {
    return this.detailLinks[0] ?? "";
  }

  copyWith(changes: { source?: SearchSource; title?: string }): BookSearchResult {
    return new BookSearchResult({ ...this, ...changes });
  }

  /** A copy whose empty fields are those of the other one. */
  fillMissingFrom(other: BookSearchResult): BookSearchResult {
    const { year, month, day } = this.publicationDate;
    const filled = new BookSearchResult({
      ...this,
      detailLinks: this.detailLink === "" ? other.detailLinks : this.detailLinks,
      page: this.page <= 0 ? other.page : this.page,
      publicationDate: Math.max(year, month, day) < 1 ? other.publicationDate : this.publicationDate,
    });
    for (const name of [...TEXT_FIELDS, "image", "detailImage"] as const) filled[name] ||= other[name];
    for (const name of LISTS) if (filled[name].length === 0) filled[name] = other[name];
    return filled;
  }

  toJson(): JsonMap {
    return { ...writeFields(this, FIELDS), publication_date: formatYmdSlash(this.publicationDate) };
  }
}

function withHttps(link: string): string {
  return link.replace(/^http:\/\//, "https://");
}

function textIn(value: unknown): string {
  return typeof value === "string" ? value.trim() : "";
}

function linkIn(value: unknown): string {
  return isHttpUrl(textIn(value)) ? textIn(value) : "";
}

function textsIn(value: unknown): string[] {
  return Array.isArray(value) ? value.map(textIn).filter((text) => text !== "") : [];
}
