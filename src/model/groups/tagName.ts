/** A tag as books carry it: one word that begins with "#". Empty when nothing of that kind was typed. */
export function tagName(typed: string): string {
  const word = typed.replace(/[\s,]+/g, "");
  if (word === "" || word === "#") return "";
  return word.startsWith("#") ? word : `#${word}`;
}
