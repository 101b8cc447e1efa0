/**
 * A text as searches compare it. Letter case does not count, nor does the form in which a character was typed: wide or
 * narrow, with its accent or followed by it.
 */
export function textToSearch(text: string): string {
  return (
    text
      .normalize("NFKC")
      .toLowerCase()
      // Turkish has two letters i, and Greek a second sigma for the end of words.
      .replace(/i\u0307|ı/g, "i")
      .replaceAll("ς", "σ")
  );
}
