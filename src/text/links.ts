export function isHttpUrl(text: string | null | undefined): boolean {
  return /^https?:\/\//.test(text?.trim() ?? "");
}

/** The first web link in a text, also one that begins with "www."; empty when there is none. */
export function webLinkIn(text: string): string {
  // The sign that ends a sentence is no part of it.
  const [found = ""] = /(https?:\/\/|www\.)\S*[^\s.,;:!?"'<>]/i.exec(text) ?? [];
  const link = /^www/i.test(found) ? `https://${found}` : found;
  return URL.canParse(link) ? new URL(link).href : "";
}
