import type { BookModel } from "@/model/books/BookModel";
import { BookGroupEntry } from "@/model/groups/BookGroupEntry";
import { isSameValue } from "@/model/isSameValue";
import { collectNames } from "@/storage/names/collectNames";
import type { NameRepo } from "@/storage/names/NameRepo";
import type { BookChange } from "./followBooks";

/** Puts changed books under the names that they have now, and under no others. A name without a book leaves the list. */
export function setNamesOfBooks(
  list: NameRepo,
  changes: readonly BookChange[],
  namesOf: (book: BookModel) => readonly string[],
): Promise<void> {
  // Of several changes of a book the last one counts.
  const books = new Map<string, readonly string[]>();
  for (const { type, record } of changes) {
    if (record) books.set(record.key, type === "delete" ? [] : namesOf(record.value));
  }
  const entries = collectNames([...books].map(([key, names]) => ({ key, names })));
  const wanted = new Map(entries.map(({ name, bids }) => [name, bids]));

  return list.inTurn(async () => {
    const present = await list.findConcerned([...books.keys()], [...wanted.keys()]);
    const changed = present.flatMap((record) => {
      const { name, bids } = record.value;
      const now = wanted.get(name) ?? [];
      const kept = bids.filter((key) => !books.has(key) || now.includes(key));
      const bookKeys = [...new Set([...kept, ...now])];
      return isSameValue(bookKeys, bids) ? [] : [record.copyWith(new BookGroupEntry(name, bookKeys))];
    });
    const known = new Set(present.map(({ value }) => value.name));
    await list.store(
      changed,
      entries.filter(({ name }) => !known.has(name)),
    );
  });
}
