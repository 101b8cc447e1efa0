/** The text in pieces, in order: those that are one of the words, and what lies between them. */
export function splitByWords(text: string, words: string[]): { text: string; isMatch: boolean }[] {
  const patterns = words
    .filter((word) => word !== "")
    .map((word) => word.replace(/[\\^$.*+?()[\]{}|]/g, "\\$&"));
  if (patterns.length === 0) return [{ text, isMatch: false }];
  return text
    .split(new RegExp(`(${patterns.join("|")})`))
    .map((piece, index) => ({ text: piece, isMatch: index % 2 === 1 }))
    .filter((piece) => piece.text !== "");
}
