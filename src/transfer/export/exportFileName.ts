const MOST_LETTERS = 125;
/** Many systems count 255 bytes, and a Korean letter has three. */
const MOST_BYTES = 230;

/** A title as the name of a file, on any system. */
export function exportFileName(title: string, end = ""): string {
  // biome-ignore lint/suspicious/noControlCharactersInRegex: no file may have one in its name
  const plain = title.replaceAll(/[/\\.:*?"<>|\u0000-\u001f]/g, "_").trim() || "Verolind";
  const { read } = new TextEncoder().encodeInto(plain, new Uint8Array(MOST_BYTES));
  return plain.slice(0, Math.min(read, MOST_LETTERS - end.length)).trimEnd() + end;
}
