import { splitWords } from "@/model/words";
import type { BookRepo } from "../books/BookRepo";
import type { PreferencesRepo } from "../PreferencesRepo";
import type { WriteOptions } from "../Repo";
import { collectNames } from "./collectNames";
import type {
  AuthorRepo,
  IllustratorRepo,
  NameRepo,
  NarratorRepo,
  PublisherRepo,
  TagRepo,
  TranslatorRepo,
} from "./NameRepo";

const WEEK_MS = 7 * 24 * 60 * 60 * 1000;

/** Makes lists of names anew, each from its field of all books. What they held stays until the new list is complete. */
async function rebuild(
  books: BookRepo,
  lists: Readonly<Record<string, NameRepo>>,
  options?: WriteOptions,
  split = (text: string) => [text],
): Promise<void> {
  const records = await books.readFields(...Object.keys(lists));
  for (const [field, list] of Object.entries(lists)) {
    const named = records.map(({ key, fields }) => {
      const texts = [fields[field]].flat().filter((value) => typeof value === "string");
      return { key, names: texts.flatMap(split) };
    });
    await list.replaceAll(collectNames(named), options);
  }
}

export class RebuildTagsUseCase {
  constructor(
    private readonly books: BookRepo,
    private readonly tags: TagRepo,
    private readonly preferences: PreferencesRepo,
  ) {}

  async call(options?: WriteOptions): Promise<void> {
    await rebuild(this.books, { tags: this.tags }, options, (tags) => splitWords(tags));
    await this.preferences.setInt("next_reset_tags_ts", Date.now() + WEEK_MS);
  }
}

export class RebuildCreatorsUseCase {
  constructor(
    private readonly books: BookRepo,
    private readonly authors: AuthorRepo,
    private readonly translators: TranslatorRepo,
    private readonly illustrators: IllustratorRepo,
    private readonly narrators: NarratorRepo,
  ) {}

  call(options?: WriteOptions): Promise<void> {
    const { authors, translators, illustrators, narrators } = this;
    return rebuild(this.books, { authors, translators, illustrators, narrators }, options);
  }
}

export class RebuildPublishersUseCase {
  constructor(
    private readonly books: BookRepo,
    private readonly publishers: PublisherRepo,
  ) {}

  call(options?: WriteOptions): Promise<void> {
    return rebuild(this.books, { publisher: this.publishers }, options);
  }
}
