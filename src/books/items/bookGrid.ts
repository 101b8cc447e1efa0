import { textScale } from "@/ui/layout/textScale";

/** Cells are at least as wide, with the gaps beside them: wide enough for most words of a title. */
const CELL = 120;

/** How many books stand beside each other on a page of a width, and how wide their cards are. */
export function bookGrid(width: number): { columns: number; cardWidth: number } {
  const columns = Math.max(Math.floor(width / (CELL * textScale())), 2);
  return { columns, cardWidth: (width - 24) / columns - 12 };
}
