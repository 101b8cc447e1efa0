import type { BookGroupEntry } from "@/model/groups/BookGroupEntry";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { BookRepo } from "@/storage/books/BookRepo";
import { TagRepo } from "@/storage/names/NameRepo";
import { inList, like, type RecordFilter } from "@/storage/RecordFilter";

/** A tag as lists show it. */
export interface TagEntry {
  key: number;
  tag: KeyedRecord<number, BookGroupEntry>;
  /** Of a few of its books. */
  covers: readonly string[];
  /** The title of the first of them. */
  title: string;
}

interface TagQuery {
  /** Looked for in the names, letter case aside. */
  text?: string;
  /** The last one of the page before. */
  after?: TagEntry;
  limit?: number;
}

const COVERS = 3;

export class TagsWithBooksUseCase {
  constructor(
    private readonly tags = locate(TagRepo),
    private readonly books = locate(BookRepo),
  ) {}

  /** Those with the most books first. */
  async call({ text, after, limit }: TagQuery): Promise<TagEntry[]> {
    const sort = { field: "bid_count", ascending: false };
    const tags = await this.tags.find({ filter: nameFilter(text), sort, after: after?.tag, limit });
    const shown = tags.flatMap(({ value }) => value.bids.slice(0, COVERS));
    const [images, titles] = await Promise.all(
      ["image", "title"].map(
        async (field) => new Map(await this.books.readColumn(field, inList("_key", shown))),
      ),
    );
    return tags.map((tag) => {
      const present = tag.value.bids.slice(0, COVERS).filter((key) => titles!.has(key));
      return {
        key: tag.key,
        tag,
        covers: present.map((key) => String(images!.get(key) ?? "")),
        title: String(titles!.get(present[0] ?? "") ?? ""),
      };
    });
  }

  count(text?: string): Promise<number> {
    return this.tags.count(nameFilter(text));
  }
}

function nameFilter(text = ""): RecordFilter | undefined {
  return text === "" ? undefined : like("name", text);
}
