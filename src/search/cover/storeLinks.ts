import { readUrl } from "@/text/links";

/** Where the covers of two stores lie, by the number of the book. */
const RIDI_COVERS = "https://img.ridicdn.net";
export const YES24_COVERS = "https://image.yes24.com";

const tellsOf = (store: string) => (link: string) => new RegExp(`^(https?://)?.*${store}`).test(link);
export const isAladinBookUrl = tellsOf("aladin");
export const isRidiBookUrl = tellsOf("ridi");
export const isYes24BookUrl = tellsOf("yes24");

/** The cover that belongs to a book's page in a store; empty where it can't be told from the link. */
export function coverOfStoreLink(link: string): string {
  const number = lastPathSegment(link);
  if (number === "") return "";
  if (isRidiBookUrl(link)) return `${RIDI_COVERS}/cover/${number}/large?dpi=xhdpi#1`;
  return isYes24BookUrl(link) ? `${YES24_COVERS}/goods/${number}/L` : "";
}

function lastPathSegment(link: string): string {
  const parts = readUrl(link)?.pathname.split("/") ?? [];
  return parts.findLast((part) => part !== "") ?? "";
}
