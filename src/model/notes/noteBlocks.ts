import { isJsonMap, type JsonMap } from "../JsonMap";
import { parseOperations } from "./noteContent";

/** A part of a line that looks the same throughout, or a picture in it. */
export interface NotePiece {
  text: string;
  /** Where an old note has a picture among its words. */
  picture?: string;
  formats: JsonMap;
}

export type NoteBlockKind = "paragraph" | "header" | "ordered" | "bullet" | "code" | "quote";

/** One line of a note, or the neighbouring lines that make one list, quotation or piece of code. */
export interface NoteBlock {
  kind: NoteBlockKind;
  /** 1 to 3 for a header. */
  level: number;
  lines: { pieces: NotePiece[]; indent: number }[];
}

/** A note's document as it is shown. A text that is no document is shown as it stands. */
export function noteBlocks(content: string): NoteBlock[] {
  const blocks: NoteBlock[] = [];
  let pieces: NotePiece[] = [];

  function endLine(formats: JsonMap): void {
    const kind = blockKind(formats);
    const line = { pieces, indent: Number(formats.indent) || 0 };
    const last = blocks.at(-1);
    if (last?.kind === kind && kind !== "paragraph" && kind !== "header") last.lines.push(line);
    else blocks.push({ kind, level: Math.min(Number(formats.header) || 0, 3), lines: [line] });
    pieces = [];
  }

  for (const { insert, attributes } of parseOperations(content) ?? [{ insert: content }]) {
    const formats = isJsonMap(attributes) ? attributes : {};
    if (typeof insert !== "string") {
      const picture = isJsonMap(insert) && insert.image;
      if (typeof picture === "string") pieces.push({ text: "", picture, formats });
      continue;
    }
    const lines = insert.split("\n");
    for (const [index, text] of lines.entries()) {
      if (text) pieces.push({ text, formats });
      // What is set for a line stands with its end.
      if (index < lines.length - 1) endLine(formats);
    }
  }
  if (pieces.length > 0) endLine({});
  return blocks;
}

function blockKind(formats: JsonMap): NoteBlockKind {
  if (formats.header) return "header";
  if (formats.list) return formats.list === "ordered" ? "ordered" : "bullet";
  if (formats["code-block"]) return "code";
  return formats.blockquote ? "quote" : "paragraph";
}

/** More letters than any screen shows in one line. */
const LONGEST_LINE = 300;

/** As much of a document as can be seen in so many lines on the screen, and perhaps more. */
export function firstLines(blocks: readonly NoteBlock[], count: number): readonly NoteBlock[] {
  if (count === Number.POSITIVE_INFINITY) return blocks;
  let left = count;
  return blocks.slice(0, count).flatMap((block) => {
    const lines = block.lines.slice(0, left).map(({ pieces, indent }) => {
      let letters = count * LONGEST_LINE;
      const shown = pieces.flatMap((piece) => {
        const text = piece.text.slice(0, letters);
        letters -= text.length;
        return text || piece.picture ? [{ ...piece, text }] : [];
      });
      return { pieces: shown, indent };
    });
    left -= lines.length;
    return lines.length > 0 ? [{ ...block, lines }] : [];
  });
}
