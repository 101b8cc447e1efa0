import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { BookRepo } from "./BookRepo";
import type { TouchBookGroupsUseCase } from "./TouchBookGroupsUseCase";

export class AddBookUseCase {
  constructor(
    private readonly books: BookRepo,
    private readonly touchBookGroups: TouchBookGroupsUseCase,
  ) {}

  async call(
    book: BookModel,
    {
      touchGroups = true,
      notify = true,
      key,
    }: { touchGroups?: boolean; notify?: boolean; key?: string } = {},
  ): Promise<KeyedRecord<string, BookModel>> {
    const added = await this.books.addNew(book, { notify, key });
    if (touchGroups) await this.touchBookGroups.call(book);
    return added;
  }
}
