export const SEARCH_SOURCES = [
  "aladinBookCrawlerApi",
  "yes24BookCrawlerApi",
  "dangDangSearchBookApi",
  "ridiSearchBookApi",
  "goodreadsBookCrawlerApi",
  "labirintBookCrawlerApi",
  "bookvoedBookCrawlerApi",
  "rakutenBookCrawlerApi",
  "amazonJpBookCrawlerApi",
  "booksComCrawlerApi",
  "agapeaBookCrawlerApi",
  "thaliaBookCrawlerApi",
  "libraccioBookCrawlerApi",
  "placeDesLibrairesBookCrawlerApi",
  "aladinSearchBookOpenApi",
  "openLibrarySearchBookOpenApi",
  "kingstoneBookCrawlerApi",
] as const;

/** A book store, or an open interface of one, where books are searched. */
export type SearchSource = (typeof SEARCH_SOURCES)[number];
