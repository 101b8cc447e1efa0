import type { SearchSource } from "@/model/books/SearchSource";
import type { SearchBookType, SearchLanguage } from "@/model/settings/settingsOptions";
import { newCursor, type SearchSiteCursor } from "./SearchSiteCursor";

type Groups = SearchSource[][];

const KOREAN: Groups = [["yes24BookCrawlerApi"], ["aladinBookCrawlerApi", "aladinSearchBookOpenApi"]];
const EVERYWHERE: Groups = [["goodreadsBookCrawlerApi"]];

const groupsByLanguage: Partial<Record<SearchLanguage, Groups>> = {
  ko: KOREAN,
  es: [["goodreadsBookCrawlerApi"], ["agapeaBookCrawlerApi"]],
  zh: [["dangDangSearchBookApi"], ["kingstoneBookCrawlerApi"]],
  ru: [["bookvoedBookCrawlerApi"], ["labirintBookCrawlerApi"], ["goodreadsBookCrawlerApi"]],
  ja: [["rakutenBookCrawlerApi"], ["amazonJpBookCrawlerApi"]],
  de: [["thaliaBookCrawlerApi"], ["goodreadsBookCrawlerApi"]],
  it: [["libraccioBookCrawlerApi"], ["goodreadsBookCrawlerApi"]],
  fr: [["placeDesLibrairesBookCrawlerApi"], ["goodreadsBookCrawlerApi"]],
};

/** The book stores of a language. The last one refuses nobody, so that no search stays empty by default. */
export function defaultSearchSites(language: SearchLanguage, bookType: SearchBookType): SearchSiteCursor[] {
  const groups = groupsByLanguage[language] ?? EVERYWHERE;
  const eBooks: Groups = language === "ko" && bookType === "eBook" ? [["ridiSearchBookApi"]] : [];
  return [...groups, ...eBooks, ["openLibrarySearchBookOpenApi" as const]].map((sources) =>
    newCursor(...sources),
  );
}
