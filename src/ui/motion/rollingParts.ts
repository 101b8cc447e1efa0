import { formatNumberGrouped } from "@/text/numbers";

/** What of a number stays in place when it changes, and what rolls. */
export function rollingParts(from: number, to: number): { still: string; before: string; after: string } {
  const [before, after] = [formatNumberGrouped(from), formatNumberGrouped(to)];
  if (before === after) return { still: after, before: "", after: "" };
  let same = 0;
  if (before.length === after.length) while (before[same] === after[same]) same++;
  return { still: after.slice(0, same), before: before.slice(same), after: after.slice(same) };
}
