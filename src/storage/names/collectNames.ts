import { BookGroupEntry } from "@/model/groups/BookGroupEntry";

/** One entry for each name, with the keys of its books, in the order in which the names first appear. */
export function collectNames(books: readonly { key: string; names: readonly string[] }[]): BookGroupEntry[] {
  const entries = new Map<string, Set<string>>();
  for (const { key, names } of books) {
    for (const name of names.map((text) => text.trim())) {
      if (name === "") continue;
      const bookKeys = entries.get(name) ?? new Set();
      entries.set(name, bookKeys.add(key));
    }
  }
  return [...entries].map(([name, bookKeys]) => new BookGroupEntry(name, [...bookKeys]));
}
