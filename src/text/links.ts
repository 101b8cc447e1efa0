export function isHttpUrl(text: string | null | undefined): boolean {
  return /^https?:\/\//.test(text?.trim() ?? "");
}

/** The first web link in a text, also one that begins with "www."; empty when there is none. */
export function webLinkIn(text: string): string {
  // The sign that ends a sentence is no part of it.
  const [found = ""] = /(https?:\/\/|www\.)\S*[^\s.,;:!?"'<>]/i.exec(text) ?? [];
  const link = /^www/i.test(found) ? `https://${found}` : found;
  return readUrl(link)?.href ?? "";
}

/** A link, also one that is relative to a page; nothing when it can't be read. Older phones lack `URL.parse`. */
export function readUrl(link: string, page?: string): URL | undefined {
  try {
    return new URL(link, page);
  } catch {
    return undefined;
  }
}
