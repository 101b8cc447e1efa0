import type { Quill } from "./noteFormats";

type Direction = "ltr" | "rtl";

const RIGHT_TO_LEFT = "\\u0590-\\u07bf\\u08a0-\\u08ff\\ufb50-\\ufdff\\ufe70-\\ufeff\\u{10800}-\\u{10fff}";
const LEFT_TO_RIGHT =
  "A-Za-z\\u00c0-\\u024f\\u0370-\\u03ff\\u0400-\\u04ff\\u1100-\\u11ff\\u3040-\\u30ff\\u3400-\\u9fff\\uac00-\\ud7af";
const DECISIVE = new RegExp(`([${RIGHT_TO_LEFT}])|[${LEFT_TO_RIGHT}]`, "u");

/** The direction of the first letter that has one; nothing for digits and signs alone. */
export function detectTextDirection(text: string): Direction | null {
  const found = DECISIVE.exec(text);
  return found && (found[1] ? "rtl" : "ltr");
}

/** Marks the lines that run against the page, as notes are stored. It is no step that could be undone. */
export function markLineDirections(quill: Quill): void {
  const ofPage = getComputedStyle(quill.container).direction;
  let offset = 0;
  for (const line of quill.getLines()) {
    const direction = detectTextDirection(line.domNode.textContent ?? "");
    const isWanted = direction !== null && direction !== ofPage;
    const length = line.length();
    if (isWanted !== "direction" in line.formats()) {
      quill.formatLine(offset, length, "direction", isWanted && "rtl", "silent");
    }
    offset += length;
  }
}
