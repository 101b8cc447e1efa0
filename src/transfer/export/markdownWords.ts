const LINK = /(https?:\/\/[^\s<>]*[^\s<>.,:;!?)\]"'”»])/i;

/** A reader's words behind others, as Markdown shows them: each sign as itself, and each line on its own. */
export function markdownWords(text: string): string {
  const [first = "", ...others] = text.trim().split(/\r\n?|\n/);
  return [inLine(first), ...others.map(ofItsOwn)].join("  \n  ");
}

function inLine(line: string): string {
  const parts = line.trimEnd().split(LINK);
  const plain = (words: string) => words.replaceAll(/[\\`*_[\]<|~]|&(?=#?\w+;)/g, "\\$&");
  return parts.map((part, index) => (index % 2 === 1 ? `<${part}>` : plain(part))).join("");
}

function ofItsOwn(line: string): string {
  return (
    inLine(line)
      // These would begin a list, a heading or a quotation.
      .replace(/^(\s*)(\d+(?=[.)])|(?=[-+=#>]))/, "$1$2\\")
      // Poems keep their shape.
      .replace(/^\s+/, (blanks) => "\u00a0".repeat(blanks.length))
  );
}
