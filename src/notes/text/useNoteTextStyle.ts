import { type CSSProperties, useEffect } from "react";
import { useSettings } from "@/state/useSettings";
import { loadNoteFont, noteFontFamily } from "./noteFontFamily";

export interface NoteLook {
  /** The theme's when not given. */
  color?: string;
  /** Makes all of it larger or smaller: 2 is twice as large. */
  scale?: number;
}

/** How the reader wants to see notes: font, size and the space between paragraphs. For an element of class `text`. */
export function useNoteTextStyle({ color, scale = 1 }: NoteLook = {}): CSSProperties {
  const { noteFont, noteParagraph } = useSettings();
  const { font, size } = noteFont;
  useEffect(() => void loadNoteFont(font), [font]);
  return {
    "--note-size": `${(size * scale) / 16}rem`,
    "--note-spacing": `${(noteParagraph.spacing * scale) / 16}rem`,
    fontFamily: noteFontFamily(font),
    color,
  } as CSSProperties;
}
