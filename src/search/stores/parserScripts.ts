import type { SearchSource } from "@/model/books/SearchSource";

interface ParserScripts {
  /** Reads a page of results. */
  list: string;
  /** Reads the page of one book. */
  detail: string;
}

const pair = (name: string): ParserScripts => ({
  list: `${name}_list_parser`,
  detail: `${name}_detail_parser`,
});

/** The scripts of each book store, by their file names. */
export const parserScripts: Record<SearchSource, ParserScripts> = {
  aladinBookCrawlerApi: pair("aladin"),
  yes24BookCrawlerApi: pair("yes24"),
  dangDangSearchBookApi: pair("dangdang"),
  ridiSearchBookApi: pair("ridi"),
  goodreadsBookCrawlerApi: pair("goodreads"),
  labirintBookCrawlerApi: pair("labirint"),
  bookvoedBookCrawlerApi: pair("bookvoed"),
  rakutenBookCrawlerApi: pair("rakuten"),
  amazonJpBookCrawlerApi: pair("amazon_jp"),
  booksComCrawlerApi: pair("books_com"),
  agapeaBookCrawlerApi: pair("agapea"),
  thaliaBookCrawlerApi: pair("thalia"),
  libraccioBookCrawlerApi: pair("libraccio"),
  placeDesLibrairesBookCrawlerApi: pair("place_des_libraires"),
  aladinSearchBookOpenApi: { list: "aladin_open_api_list_parser", detail: "aladin_detail_parser" },
  openLibrarySearchBookOpenApi: pair("open_library"),
  kingstoneBookCrawlerApi: pair("kingstone"),
};
