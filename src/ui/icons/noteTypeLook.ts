/*
 * Looks up the label, colour and glyph of a note's type in one shared table. The three functions
 * take any string and don't fail on an unknown one.
 */
import {
  faBookmark,
  faCircleQuestion,
  faFileLines,
  faLightbulb,
  type IconDefinition,
} from "@fortawesome/free-regular-svg-icons";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";

interface NoteTypeLook {
  label: TextKey;
  color: string;
  icon: IconDefinition;
}

/**
 * Also the fallback for colour and glyph: an unknown type "X" is labelled "X" but looks like a
 * passage.
 */
const PASSAGE: NoteTypeLook = {
  label: "notes.type.bookContent",
  color: "rgb(33 150 243 / 0.5)",
  icon: faBookmark,
};

/**
 * Keyed by plain strings, so that a type without an entry can be asked for, too.
 */
const LOOKS = new Map<string, NoteTypeLook>([
  ["BOOK_CONTENT", PASSAGE],
  ["SUMMARY", { label: "notes.type.summary", color: "rgb(156 39 176 / 0.5)", icon: faFileLines }],
  ["THOUGHT", { label: "notes.type.thought", color: "rgb(244 67 54 / 0.5)", icon: faLightbulb }],
  ["QUESTION", { label: "notes.type.question", color: "rgb(76 175 80 / 0.5)", icon: faCircleQuestion }],
]);

/** A text that is no type is shown as it is. */
export function noteTypeLabel(type: string): string {
  const look = LOOKS.get(type);
  return look ? translate(look.label) : type;
}

export function noteTypeColor(type: string): string {
  return (LOOKS.get(type) ?? PASSAGE).color;
}

export function noteTypeIcon(type: string): IconDefinition {
  return (LOOKS.get(type) ?? PASSAGE).icon;
}
