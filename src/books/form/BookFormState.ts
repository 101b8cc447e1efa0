import type { BookModel } from "@/model/books/BookModel";
import type { PurchaseModel } from "@/model/books/PurchaseModel";
import { type PublicationDate, parsePublicationDate } from "@/model/books/publicationDate";
import type { RentalModel } from "@/model/books/RentalModel";
import { type BookLengthForm, lengthFormOf } from "./BookLengthForm";
import { type ReadStatusFormState, readStatusForm } from "./ReadStatusFormState";

/**
 * What the form of a book holds while it is open. Texts are as typed; only saving cleans them. Nothing here is stored
 * before the reader saves, and of a book on the shelf only what differs from how the form began.
 */
export interface BookFormState extends BookLengthForm {
  title: string;
  isbn: string;
  language: string;
  /** One row each; rows that were left empty are dropped. */
  authors: readonly string[];
  translators: readonly string[];
  illustrators: readonly string[];
  narrators: readonly string[];
  publisher: string;
  publicationDate: PublicationDate;
  description: string;
  /** The cover: the path of a file, or a link. */
  image: string;
  /** What that file will hold, when the reader has just picked it; it is made when the book is saved. */
  pickedImage: Blob | null;
  isSeries: boolean;
  /** A name that no series has yet makes a new one. */
  seriesName: string;
  /** -1 for none. */
  seriesNumber: number;

  // Of a new book. On the shelf, each of these is changed on a page of its own.
  wishlist: boolean;
  collectionKeys: readonly string[];
  /** Between blanks, as books store them. */
  tags: string;
  reading: ReadStatusFormState;
  purchases: readonly PurchaseModel[];
  rentals: readonly RentalModel[];
}

/** The book's series has to be loaded with it. */
export function bookFormOf(book: BookModel): BookFormState {
  const { title, isbn, language, authors, translators, illustrators, narrators } = book;
  const { publisher, description, image, wishlist, collectionKeys, tags } = book;
  const { purchases, rentals, series, seriesNumber, seriesNumberDecimal } = book;
  return {
    title,
    isbn,
    language,
    authors,
    translators,
    illustrators,
    narrators,
    publisher,
    description,
    publicationDate: parsePublicationDate(book.publicationDate),
    image,
    pickedImage: null,
    ...lengthFormOf(book),
    isSeries: series !== null,
    seriesName: series?.value.name ?? "",
    seriesNumber: series ? seriesNumber + seriesNumberDecimal : -1,
    wishlist,
    collectionKeys,
    tags,
    reading: readStatusForm("NOT_STARTED"),
    purchases,
    rentals,
  };
}
