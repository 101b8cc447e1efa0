const LINK = /(https?:\/\/[^\s<>]*[^\s<>.,:;!?)\]"'”»])/i;

/** A reader's words as Markdown shows them: each sign as itself, and each line on its own, also within a list. */
export function markdownWords(text: string): string {
  return text
    .trim()
    .split(/\r\n?|\n/)
    .map(lineWords)
    .join("  \n  ");
}

function lineWords(line: string): string {
  const parts = line.trimEnd().split(LINK);
  return (
    parts
      .map((part, index) =>
        index % 2 === 1 ? `<${part}>` : part.replaceAll(/[\\`*_[\]<|~]|&(?=#?\w+;)/g, "\\$&"),
      )
      .join("")
      // These mean something only where a line begins.
      .replace(/^(\s*)(\d+(?=[.)])|(?=[-+=#>]))/, "$1$2\\")
      // Poems keep their shape.
      .replace(/^\s+/, (blanks) => "\u00a0".repeat(blanks.length))
  );
}
