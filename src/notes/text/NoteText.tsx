import { type CSSProperties, memo } from "react";
import { firstLines, type NoteBlock, type NotePiece, noteBlocks } from "@/model/notes/noteBlocks";
import { cssColor } from "@/model/settings/colors";
import { NoteInlineImage } from "@/ui/pictures/NoteInlineImage";
import styles from "./NoteText.module.css";
import { type NoteLook, useNoteTextStyle } from "./useNoteTextStyle";

interface NoteTextProps extends NoteLook {
  /** The note's document. */
  content: string;
  /** What comes after so many lines is left out, where no more can be seen; all of it when not given. */
  mostLines?: number | undefined;
}

/** The words of a note, to read. Each line runs in the direction of its own script. */
export function NoteText({ content, mostLines, ...look }: NoteTextProps) {
  return (
    <div className={styles.text} style={useNoteTextStyle(look)}>
      <Blocks content={content} mostLines={mostLines} />
    </div>
  );
}

const Blocks = memo(({ content, mostLines = Number.POSITIVE_INFINITY }: NoteTextProps) =>
  firstLines(noteBlocks(content), mostLines).map((block, index) => <Block key={String(index)} {...block} />),
);

function Block({ kind, level, lines }: NoteBlock) {
  const Line = kind === "header" ? (`h${level}` as "h1" | "h2" | "h3") : LINES[kind];
  const content = lines.map(({ pieces, indent }, index) => (
    <Line key={String(index)} dir="auto" style={indent ? { marginInlineStart: `${indent}em` } : undefined}>
      {pieces.length > 0 ? pieces.map((piece, at) => <Piece key={String(at)} {...piece} />) : <br />}
    </Line>
  ));
  switch (kind) {
    case "ordered":
      return <ol>{content}</ol>;
    case "bullet":
      return <ul>{content}</ul>;
    case "quote":
      return <blockquote dir="auto">{content}</blockquote>;
    case "code":
      return <div className={styles.code}>{content}</div>;
    default:
      return content;
  }
}

const LINES = { paragraph: "p", ordered: "li", bullet: "li", quote: "p", code: "p" } as const;

function Piece({ text, picture, formats }: NotePiece) {
  if (picture !== undefined) return <NoteInlineImage path={picture} />;
  const { bold, italic, underline, strike, highlight, link } = formats;
  let piece = <>{text}</>;
  if (bold) piece = <b>{piece}</b>;
  if (italic) piece = <i>{piece}</i>;
  if (underline) piece = <u>{piece}</u>;
  if (strike) piece = <s>{piece}</s>;
  if (typeof highlight === "number") {
    const color = { "--highlight": cssColor(highlight) } as CSSProperties;
    piece = (
      <mark data-highlight style={color}>
        {piece}
      </mark>
    );
  }
  if (typeof link !== "string" || !/^(https?|mailto):/i.test(link)) return piece;
  return (
    <a href={link} target="_blank" rel="noreferrer">
      {piece}
    </a>
  );
}
