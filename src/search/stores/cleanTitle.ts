import { cleanSpaces } from "@/model/words";
import type { ParserApiConfig } from "./ParserApiConfig";

/** A title without what the store added in brackets. One that would lose everything is left alone. */
export function cleanTitle(
  title: string,
  { removeSquareBracketsInTitle, removeParenthesesInTitle }: ParserApiConfig,
): string {
  let cleaned = title;
  if (removeSquareBracketsInTitle) cleaned = cleaned.replace(/\s*\[.*\]\s*/g, " ");
  if (removeParenthesesInTitle) cleaned = cleaned.replace(/\s*\(.*\)\s*/g, " ");
  return cleaned.trim() === "" ? title.trim() : cleanSpaces(cleaned);
}
