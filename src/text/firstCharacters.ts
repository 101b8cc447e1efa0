const segmenter = new Intl.Segmenter();

/** The beginning of a text, in characters as a reader sees them: an emoji or an accented letter is never cut. */
export function firstCharacters(text: string, count: number): string {
  const characters = segmenter.segment(text)[Symbol.iterator]();
  return Array.from({ length: count }, () => characters.next().value?.segment ?? "").join("");
}
