import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import { locate } from "@/platform/locator";
import { BookRepo } from "./BookRepo";
import { TouchBookGroupsUseCase } from "./TouchBookGroupsUseCase";

export class AddBookUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly touchBookGroups = locate(TouchBookGroupsUseCase),
  ) {}

  async call(
    book: BookModel,
    {
      touchGroups = true,
      notify = true,
      key,
    }: { touchGroups?: boolean; notify?: boolean; key?: string } = {},
  ): Promise<BookEntry> {
    const options = { notify, key };
    return this.books.addNew(book, touchGroups ? this.touchBookGroups.along(() => [book], options) : options);
  }
}
