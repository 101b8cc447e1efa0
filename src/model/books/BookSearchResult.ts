import type { JsonMap } from "../JsonMap";
import { type FieldsOf, type MapFields, writeFields } from "../mapFields";
import { formatYmdSlash, type PublicationDate } from "./publicationDate";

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

/** A book that an on-line search found. */
export class BookSearchResult {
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

  constructor(fields: FieldsOf<BookSearchResult> = {}) {
    Object.assign(this, fields);
  }

  toJson(): JsonMap {
    return { ...writeFields(this, FIELDS), publication_date: formatYmdSlash(this.publicationDate) };
  }
}
