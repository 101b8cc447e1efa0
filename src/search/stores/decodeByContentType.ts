import type { StoreAnswer } from "@/cloud/askStore";
import { logDebug } from "@/platform/log";

/** The text of a page in the charset that it declares; without one, it is taken for UTF-8. */
export function decodeByContentType({ headers, content }: Pick<StoreAnswer, "headers" | "content">): string {
  const declared = /charset=["']?([\w-]+)/i.exec(headers.get("content-type") ?? "")?.[1];
  const inPage = charsetInPage(content);
  return (
    decode(content, [declared ?? "utf-8", inPage], true) ??
    // A single broken letter must not cost all the others.
    decode(content, [declared, inPage, likelyCharset(content)], false)!
  );
}

function decode(content: ArrayBuffer, charsets: (string | undefined)[], fatal: boolean): string | undefined {
  for (const charset of charsets) {
    try {
      if (charset) return new TextDecoder(charset, { fatal }).decode(content);
    } catch (error) {
      logDebug(`_decodeByContentType() ${charset} decode error: ${error}`);
    }
  }
}

/** Where nobody says it: hardly a letter of other charsets can be read as UTF-8. */
function likelyCharset(content: ArrayBuffer): string {
  const text = new TextDecoder().decode(content);
  const count = (letters: RegExp) => text.match(letters)?.length ?? 0;
  return count(/[^\p{ASCII}\ufffd]/gu) >= count(/\ufffd/g) ? "utf-8" : "windows-1252";
}

/** What the page itself says, near its top. */
function charsetInPage(content: ArrayBuffer): string | undefined {
  const top = new TextDecoder("latin1").decode(content.slice(0, 2048));
  return /<meta[^>]+charset=["']?([\w-]+)/i.exec(top)?.[1];
}
