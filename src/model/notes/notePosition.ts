import { numberFormatWithFallback, withPercentSign } from "@/text/numbers";
import { formatProgressValue } from "@/text/progress";
import type { SettingsModel } from "../settings/SettingsModel";

/** Where a note belongs in its book: one place, or a range of which the end lies after the start. */
export interface NotePosition {
  pageType: string;
  /** The book's total in the unit of its page type. */
  total: number;
  start: number | null;
  end: number | null;
}

export type NotePercentSettings = Pick<
  SettingsModel,
  "noteViewPercentWithPage" | "noteViewPercentWithEpisode" | "noteViewPercentWithTime"
>;

/** Whether the reader wants to see positions of this page type as a share of the book, too. */
export function showNotePercentFor(settings: NotePercentSettings, pageType: string): boolean {
  switch (pageType) {
    case "PAGE":
      return settings.noteViewPercentWithPage;
    case "EPISODE":
      return settings.noteViewPercentWithEpisode;
    case "TIME":
      return settings.noteViewPercentWithTime;
    default:
      return false;
  }
}

/** A value as a share of the total, "12.50%"; empty for a book without a total. */
export function percentText(value: number | null, total: number): string {
  if (total <= 0) return "";
  return withPercentSign(numberFormatWithFallback("0.00").format(((value ?? 0) / total) * 100));
}

export function isPositionRange({ start, end }: Pick<NotePosition, "start" | "end">): boolean {
  return start !== null && end !== null && start < end;
}

export function pageRangeText(position: NotePosition, withDecimals: boolean): string {
  return rangeText(position, (value) => formatProgressValue(position.pageType, value, withDecimals));
}

/** The same place as shares of the book; empty for a book without a total. */
export function percentRangeText(position: NotePosition): string {
  return position.total > 0 ? rangeText(position, (value) => percentText(value, position.total)) : "";
}

function rangeText(position: NotePosition, format: (value: number | null) => string): string {
  const start = format(position.start);
  return isPositionRange(position) ? `${start} ~ ${format(position.end)}` : start;
}
