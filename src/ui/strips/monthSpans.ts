/** Widths on the strip of days, in pixels: one day, and the room before the first and after the last. */
export const DAY_WIDTH = 44;
export const ROOM_BEFORE = 72;
export const ROOM_AFTER = 16;

interface MonthSpan {
  year: number;
  /** From 1 to 12. */
  month: number;
  /** The middle of the month's days in view, from where the view begins. */
  middle: number;
}

/** The months in view, when the strip is scrolled by an offset from its first day. */
export function monthSpans(days: readonly { day: Date }[], offset: number, width: number): MonthSpan[] {
  const indexAt = (place: number) => Math.floor((offset + place - ROOM_BEFORE) / DAY_WIDTH);
  const first = Math.max(indexAt(0), 0);
  const last = Math.min(indexAt(width - 1), days.length - 1);
  const placeOf = (index: number) => Math.min(Math.max(ROOM_BEFORE + index * DAY_WIDTH - offset, 0), width);

  const spans: MonthSpan[] = [];
  let from = first;
  for (let index = first; index <= last; index++) {
    const { day } = days[index]!;
    const next = days[index + 1];
    if (index < last && next!.day.getMonth() === day.getMonth()) continue;
    const middle = (placeOf(from) + placeOf(index + 1)) / 2;
    spans.push({ year: day.getFullYear(), month: day.getMonth() + 1, middle });
    from = index + 1;
  }
  return spans;
}
