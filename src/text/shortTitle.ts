import { firstCharacters } from "./firstCharacters";

const LONGEST = 50;

/** A title as a message names it: whole, or its beginning. */
export function shortTitle(title: string): string {
  const start = firstCharacters(title, LONGEST);
  return start.length < title.length ? `${start.trimEnd()}…` : title;
}
