import { splitWords } from "@/model/words";
import { locate } from "@/platform/locator";
import { BookRepo } from "../books/BookRepo";
import { PreferencesRepo } from "../PreferencesRepo";
import type { WriteOptions } from "../Repo";
import { collectNames } from "./collectNames";
import {
  AuthorRepo,
  IllustratorRepo,
  type NameRepo,
  NarratorRepo,
  PublisherRepo,
  TagRepo,
  TranslatorRepo,
} from "./NameRepo";

const WEEK_MS = 7 * 24 * 60 * 60 * 1000;

/** Makes a list of names anew from one field of all books. What it held stays until the new list is complete. */
function rebuild(
  list: NameRepo,
  books: BookRepo,
  field: string,
  options?: WriteOptions,
  split = (text: string) => [text],
): Promise<void> {
  return list.inTurn(async () => {
    const named = (await books.readFields(field)).map(({ key, fields }) => {
      const texts = [fields[field]].flat().filter((value) => typeof value === "string");
      return { key, names: texts.flatMap(split) };
    });
    await list.replaceAll(collectNames(named), options);
  });
}

export class RebuildTagsUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly tags = locate(TagRepo),
    private readonly preferences = locate(PreferencesRepo),
  ) {}

  async call(options?: WriteOptions): Promise<void> {
    await rebuild(this.tags, this.books, "tags", options, (tags) => splitWords(tags));
    await this.preferences.setInt("next_reset_tags_ts", Date.now() + WEEK_MS);
  }
}

export class RebuildCreatorsUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly authors = locate(AuthorRepo),
    private readonly translators = locate(TranslatorRepo),
    private readonly illustrators = locate(IllustratorRepo),
    private readonly narrators = locate(NarratorRepo),
  ) {}

  async call(options?: WriteOptions): Promise<void> {
    const { authors, translators, illustrators, narrators } = this;
    for (const [field, list] of Object.entries({ authors, translators, illustrators, narrators })) {
      await rebuild(list, this.books, field, options);
    }
  }
}

export class RebuildPublishersUseCase {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly publishers = locate(PublisherRepo),
  ) {}

  call(options?: WriteOptions): Promise<void> {
    return rebuild(this.publishers, this.books, "publisher", options);
  }
}
