const LONGEST = 20;

/** Breaks a heading at spaces once a line is longer than about twenty characters. */
export function breakIntoLines(text: string): string[] {
  const lines: string[] = [];
  let line = "";
  for (const character of text) {
    line += character;
    const space = line.lastIndexOf(" ");
    if (line.length <= LONGEST || space < 0) continue;
    lines.push(line.slice(0, space));
    line = line.slice(space + 1);
  }
  return [...lines, line].map((each) => each.replaceAll(/^ +| +$/g, "")).filter((each) => each !== "");
}
