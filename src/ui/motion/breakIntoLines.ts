const LONGEST = 20;

/** Letters that take the room of two, in scripts that mostly write without blanks. */
const WIDE =
  /[\p{Script=Han}\p{Script=Hiragana}\p{Script=Katakana}\p{Script=Hangul}\u3000-\u303f\uff00-\uff60]/gu;

const widthOf = (text: string) => text.length + (text.match(WIDE)?.length ?? 0);

/** Breaks a heading at spaces once a line is longer than about twenty characters. */
export function breakIntoLines(text: string): string[] {
  const lines: string[] = [];
  let line = "";
  for (const character of text) {
    line += character;
    const space = line.lastIndexOf(" ");
    if (widthOf(line) <= LONGEST || space < 0) continue;
    lines.push(line.slice(0, space));
    line = line.slice(space + 1);
  }
  return [...lines, line]
    .map((each) => each.replaceAll(/^ +| +$/g, ""))
    .filter((each) => each !== "")
    .flatMap(breakWithoutSpaces);
}

/** Japanese and Chinese are broken between their words, and a word that never ends wherever the line does. */
function breakWithoutSpaces(line: string): string[] {
  const isWide = line.search(WIDE) >= 0;
  const longest = isWide ? LONGEST : 2 * LONGEST;
  if (widthOf(line) <= longest) return [line];
  const segmenter = new Intl.Segmenter(undefined, { granularity: isWide ? "word" : "grapheme" });
  const lines = [""];
  for (const { segment } of segmenter.segment(line)) {
    const longer = lines.at(-1)! + segment;
    if (lines.at(-1) && widthOf(longer) > longest) lines.push(segment);
    else lines[lines.length - 1] = longer;
  }
  return lines;
}
