import type { BookModel } from "@/model/books/BookModel";
import { replaceTag } from "@/model/groups/replaceTag";
import { tagDeleteDelta, tagRenameDelta } from "@/model/sync/deltaBuilders";
import { locate } from "@/platform/locator";
import { BookEventStreamSwitch } from "../books/BookEventStreamSwitch";
import { BookRepo } from "../books/BookRepo";
import { tagFilter } from "../books/bookFilters";
import { TagRepo } from "./NameRepo";

interface TagOptions {
  /** Off when another device made the change. */
  createDelta?: boolean;
}

/** Takes a tag out of all books and out of the list of tags. */
export class RemoveTagUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly tags = locate(TagRepo),
    private readonly bookEvents = locate(BookEventStreamSwitch),
  ) {}

  async call(tag: string, { createDelta = true }: TagOptions = {}): Promise<void> {
    if (tag.trim() === "") return;
    await this.bookEvents.whilePaused(async () => {
      const delta = createDelta ? tagDeleteDelta(tag) : null;
      await this.books.rewrite(tagFilter(tag), (book) => replaceTags(book, tag, ""), { delta });
      this.tags.renamed.send({ from: tag, to: "" });
      for (const record of await this.tags.findByName(tag)) await this.tags.delete(record);
    });
  }
}

/** Gives a tag another name in all books and in the list of tags, where it may meet a tag of that name. */
export class RenameTagUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly tags = locate(TagRepo),
    private readonly bookEvents = locate(BookEventStreamSwitch),
  ) {}

  async call(newName: string, oldTag: string, { createDelta = true }: TagOptions = {}): Promise<void> {
    // A tag is one word: with a blank in it, books would hold two.
    const newTag = newName.replace(/[\s,]+/g, "");
    if (newTag === "" || oldTag.trim() === "" || newTag === oldTag) return;
    await this.bookEvents.whilePaused(async () => {
      const delta = createDelta ? tagRenameDelta(oldTag, newTag) : null;
      await this.books.rewrite(tagFilter(oldTag), (book) => replaceTags(book, oldTag, newTag), { delta });
      this.tags.renamed.send({ from: oldTag, to: newTag });
      await this.tags.inTurn(async () => {
        const renamed = await this.tags.findByName(oldTag);
        if (renamed.length === 0) return;
        await this.tags.merge([...renamed, ...(await this.tags.findByName(newTag))], newTag);
      });
    });
  }
}

function replaceTags(book: BookModel, from: string, to: string): void {
  book.tags = replaceTag(book.tags, from, to);
}
