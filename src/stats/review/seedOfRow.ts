/*
 * Turns a row into the seed and family of its pattern, by way of a text made of its kind and
 * figures.
 */
import type { YearlyStatRow } from "@/model/stats/yearReview";
import type { PatternFamily } from "@/ui/patterns/paintPattern";
import { seedOfText } from "@/ui/patterns/seedOfText";

/**
 * The order counts: the remainder of the seed picks the entry, so a seed of 7 gives 7 % 3 = 1,
 * "line".
 */
const FAMILIES: readonly PatternFamily[] = ["icon", "line", "shape"];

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
    case "book_count":
      return [row.count, row.goal];
    case "total_read_days":
      return [row.days.size];
    default:
      // Other kinds give their strings and numbers in property order; a book counts by its title,
      // and other objects are dropped.
      return Object.entries(row).flatMap(([name, value]) => {
        if (name === "book") return [row.kind, (value as { value: { title: string } }).value.title];
        return typeof value === "string" || typeof value === "number" ? [value] : [];
      });
  }
}
