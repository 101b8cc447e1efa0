import type { YearlyStatRow } from "@/model/stats/yearReview";
import type { PatternFamily } from "@/ui/patterns/paintPattern";

const FAMILIES: readonly PatternFamily[] = ["icon", "line", "shape"];

/** A number for a text, the same on every device and in every version. */
function seedOfText(text: string): number {
  let hash = 0x811c9dc5;
  for (const character of text) hash = Math.imul(hash ^ character.codePointAt(0)!, 0x01000193);
  return hash >>> 1;
}

/** The pattern of a card follows what it says. */
export function seedOfRow(row: YearlyStatRow): { seed: number; family: PatternFamily } {
  if (row.kind === "title") return { seed: row.year, family: "shape" };
  const seed = seedOfText(`${row.kind}-${figuresOf(row).join("-")}`);
  return { seed, family: FAMILIES[seed % FAMILIES.length]! };
}

function figuresOf(row: YearlyStatRow): (string | number)[] {
  switch (row.kind) {
    case "month_with_most_books":
      return [row.month.ordinal, row.month.value];
    case "total_read_days":
      return [row.days.size];
    default:
      return Object.entries(row).flatMap(([name, value]) => {
        if (name === "book") return [row.kind, (value as { value: { title: string } }).value.title];
        return typeof value === "string" || typeof value === "number" ? [value] : [];
      });
  }
}
