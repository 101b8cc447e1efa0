import { joinWords, splitWords } from "../words";

/** The tags of a book, with another one in the place of one of them, or with nothing there. */
export function replaceTag(tags: string, from: string, to: string): string {
  const words = splitWords(tags).map((word) => (word === from ? to : word));
  return joinWords([...new Set(words)].filter((word) => word !== ""));
}
