import type { StoreAnswer } from "@/cloud/askStore";
import { logDebug } from "@/platform/log";

/** The text of a page in the charset that it declares; without one, it is taken for UTF-8. */
export function decodeByContentType({ headers, content }: Pick<StoreAnswer, "headers" | "content">): string {
  const [, declared = "utf-8"] = /charset=["']?([\w-]+)/i.exec(headers.get("content-type") ?? "") ?? [];
  for (const charset of [declared, charsetInPage(content)]) {
    try {
      return new TextDecoder(charset, { fatal: true }).decode(content);
    } catch (error) {
      logDebug(`_decodeByContentType() ${charset} decode error: ${error}`);
    }
  }
  // Better some wrong letters than no page.
  return new TextDecoder().decode(content);
}

/** What the page itself says, near its top. */
function charsetInPage(content: ArrayBuffer): string {
  const top = new TextDecoder("latin1").decode(content.slice(0, 2048));
  return /<meta[^>]+charset=["']?([\w-]+)/i.exec(top)?.[1] ?? "windows-1252";
}
