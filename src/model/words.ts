/** The words of a text that holds them between blanks, as tags do, or between another separator. */
export function splitWords(text: string, separator = " "): string[] {
  return text
    .split(separator)
    .map((word) => word.trim())
    .filter((word) => word !== "");
}

export function joinWords(words: readonly string[]): string {
  return words.join(" ");
}

/** Without blanks at the ends, and with a single blank for each run of blanks, tabs and line breaks. */
export function cleanSpaces(text: string): string {
  return text.trim().replace(/\s+/g, " ");
}
