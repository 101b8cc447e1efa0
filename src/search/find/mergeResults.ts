import type { BookSearchResult } from "@/model/books/BookSearchResult";

/** The first of each list, the second of each, and so on. A book that several stores have stands there in its richest form. */
export function mergeResults(lists: readonly BookSearchResult[][]): BookSearchResult[] {
  const merged = new Map<string, BookSearchResult>();
  const longest = Math.max(0, ...lists.map(({ length }) => length));
  for (let index = 0; index < longest; index++) {
    for (const list of lists) {
      const result = list[index];
      if (!result) continue;
      const name = nameOf(result);
      const known = merged.get(name);
      if (known && richness(known) >= richness(result)) continue;
      // A richer one stands where it was found.
      merged.delete(name);
      merged.set(name, result);
    }
  }
  return [...merged.values()];
}

function nameOf({ title, authors, publisher }: BookSearchResult): string {
  const plain = (text: string) => text.replace(/[\s:\-_,/.]+/g, "");
  return [title, ...authors, publisher].map(plain).join();
}

function richness({ image, page, isbn, description, categories }: BookSearchResult): number {
  const facts = [
    image.trim() !== "",
    page > 0,
    isbn.trim() !== "",
    description.trim() !== "",
    categories.length > 0,
  ];
  return Number(facts.map(Number).join(""));
}
