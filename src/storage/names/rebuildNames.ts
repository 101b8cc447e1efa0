import { splitWords } from "@/model/words";
import { locate } from "@/platform/locator";
import { BookRepo } from "../books/BookRepo";
import { PreferencesRepo } from "../PreferencesRepo";
import type { WriteOptions } from "../Repo";
import { collectNames } from "./collectNames";
import {
  AuthorRepo,
  IllustratorRepo,
  NarratorRepo,
  PublisherRepo,
  TagRepo,
  TranslatorRepo,
} from "./NameRepo";

const WEEK_MS = 7 * 24 * 60 * 60 * 1000;

/** The lists of names, by the field of a book that each comes from. */
const LISTS = {
  tags: TagRepo,
  authors: AuthorRepo,
  translators: TranslatorRepo,
  illustrators: IllustratorRepo,
  narrators: NarratorRepo,
  publisher: PublisherRepo,
};

type NameField = keyof typeof LISTS;

const CREATORS = ["authors", "translators", "illustrators", "narrators"] as const;

/**
 * Makes lists of names anew from all books, which are read once. What a list held stays until the new one is complete.
 * Every list is held before the books are read, so that no name is added in between and lost.
 */
function rebuild(
  fields: readonly NameField[],
  options?: WriteOptions,
  held: readonly NameField[] = [],
): Promise<void> {
  const next = fields[held.length];
  if (next) return locate(LISTS[next]).inTurn(() => rebuild(fields, options, [...held, next]));
  return replaceLists(fields, options);
}

async function replaceLists(fields: readonly NameField[], options?: WriteOptions): Promise<void> {
  const books = await locate(BookRepo).readFields(fields);
  for (const field of fields) {
    const named = books.map(({ key, fields }) => {
      const texts = [fields[field]].flat().filter((value) => typeof value === "string");
      return { key, names: field === "tags" ? texts.flatMap((text) => splitWords(text)) : texts };
    });
    await locate(LISTS[field]).replaceAll(collectNames(named), options);
  }
}

const rememberTags = () => locate(PreferencesRepo).setInt("next_reset_tags_ts", Date.now() + WEEK_MS);

export class RebuildTagsUseCase {
  async call(options?: WriteOptions): Promise<void> {
    await rebuild(["tags"], options);
    await rememberTags();
  }
}

export class RebuildCreatorsUseCase {
  call(options?: WriteOptions): Promise<void> {
    return rebuild(CREATORS, options);
  }
}

export class RebuildPublishersUseCase {
  call(options?: WriteOptions): Promise<void> {
    return rebuild(["publisher"], options);
  }
}

/** All of them at once. */
export class RebuildNamesUseCase {
  async call(options?: WriteOptions): Promise<void> {
    await rebuild(["tags", ...CREATORS, "publisher"], options);
    await rememberTags();
  }
}
