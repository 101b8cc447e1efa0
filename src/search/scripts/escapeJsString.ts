const ESCAPES: [plain: string, escaped: string][] = [
  ["\\", "\\\\"],
  ['"', '\\"'],
  ["\n", "\\n"],
  ["\r", "\\r"],
  ["\t", "\\t"],
];

/** Makes a text safe between double quotes in a script. */
export function escapeJsString(text: string): string {
  return ESCAPES.reduce((safe, [plain, escaped]) => safe.replaceAll(plain, escaped), text);
}
