export function isHttpUrl(text: string | null | undefined): boolean {
  return /^https?:\/\//.test(text?.trim() ?? "");
}

/** Whether a web link stands anywhere in the text, also one without "http://". */
export function containsWebLink(text: string): boolean {
  return /(www|https?:)\S+\w/.test(text);
}
