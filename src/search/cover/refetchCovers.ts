import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { UpdateBookUseCase } from "@/storage/books/UpdateBookUseCase";
import { newCursor, type SearchSiteCursor } from "../stores/SearchSiteCursor";
import { FindCoverUseCase } from "./FindCoverUseCase";
import { coverOfStoreLink, isAladinBookUrl } from "./storeLinks";

export type BookEntry = KeyedRecord<string, BookModel>;

/** Gives a book another cover. Answers whether there was one; fails when no store has answered. */
export interface CoverRefetcher {
  call(book: BookEntry): Promise<boolean>;
}

const aladin = [newCursor("aladinBookCrawlerApi")];

/** Takes the cover that belongs to the page of the store from which the book came. */
export class RefetchCoverImageUseCase implements CoverRefetcher {
  constructor(private readonly findCover = locate(FindCoverUseCase)) {}

  async call(book: BookEntry): Promise<boolean> {
    const { link } = book.value;
    if (!isAladinBookUrl(link)) return changeCover(book, coverOfStoreLink(link));
    const found = await this.findCover.call(book.value, aladin, false);
    return changeCover(book, found?.image ?? "");
  }
}

/** Takes the cover, and the link, that the given stores have for the book. */
export class RefetchCoverBySearchUseCase implements CoverRefetcher {
  constructor(
    private readonly sites: readonly SearchSiteCursor[],
    private readonly useAdultFilter = false,
    private readonly findCover = locate(FindCoverUseCase),
  ) {}

  async call(book: BookEntry): Promise<boolean> {
    const found = await this.findCover.call(book.value, this.sites, this.useAdultFilter);
    return found ? changeCover(book, found.detailImage || found.image, found.detailLink) : false;
  }
}

/** Whoever looked for it sees it in the given record, too. */
async function changeCover({ key, value }: BookEntry, image: string, link = ""): Promise<boolean> {
  if (image === "") return false;
  const changed = await locate(UpdateBookUseCase).change(key, (book) => {
    book.image = image;
    book.link = link || book.link;
  });
  value.image = image;
  return changed !== null;
}
