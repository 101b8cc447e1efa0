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
    const added = await this.books.addNew(book, { notify, key });
    if (touchGroups) await this.touchBookGroups.call(book);
    return added;
  }
}
