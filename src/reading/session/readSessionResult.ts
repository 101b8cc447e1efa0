import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { formatPercent } from "@/model/books/readingProgress";
import { remainingTimeText } from "@/model/books/remainingTimeText";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import type { ReadingSpeedFormat } from "@/model/settings/settingsOptions";
import { formatReadTime } from "@/text/durations";
import { formatProgressValue } from "@/text/progress";
import type { TextKeyIn } from "@/text/textKeys";
import { translate } from "@/text/texts";
import type { AddedSession } from "./addSession";

declare module "@/state/eventBuses" {
  interface AppEvents {
    /** A session was saved that the reader can be proud of. */
    readSessionSaved: { result: ReadSessionResult };
  }
}

/** A line of the result, with the words in it that stand out. */
export interface ResultLine {
  kind: "time" | "amount" | "speed" | "remaining";
  text: string;
  values: string[];
}

export interface ReadSessionResult {
  book: BookEntry;
  reading: ReadRecordModel;
  sessionTime: Date;
  lines: ResultLine[];
}

/** What a saved session has brought; null when there is nothing to tell. */
export function readSessionResult(
  book: BookEntry,
  reading: ReadRecordModel,
  { timerLog, pageLog, pageBefore }: AddedSession,
  settings: SettingsModel,
): ReadSessionResult | null {
  const log = timerLog ?? pageLog;
  if (!log || !settings.readSessionResultShow) return null;
  const isTime = reading.pageType === "TIME";
  const unit = isTime ? "PERCENT" : reading.pageType;
  const gained = pageLog ? pageLog.page - pageBefore : 0;
  const amount = isTime ? formatPercent(gained, reading.totalPage) : gained;
  const seconds = timerLog?.elapsedSec ?? 0;
  const amountText = (value: number) => {
    // Without its decimals it would be nothing.
    const withDecimals = settings.percentWithDecimalPoints || value < 1;
    return value > 0 ? formatProgressValue(unit, value, withDecimals, { plural: true }) : "";
  };

  const speed = isTime ? 0 : readingSpeed(seconds, settings.readingSpeedFormat, amount);
  const remaining = remainingTimeText(reading, { isAlone: false });
  const lines = [
    titleLine(seconds < 1 ? "" : formatReadTime(seconds), amountText(amount)),
    line("speed", settings.readingSpeedFormat, amountText(speed)),
    line("remaining", "remainingTime", remaining),
  ].filter((each) => each !== null);
  if (lines.length === 0) return null;
  return { book, reading, sessionTime: log.createdAtDateTime(), lines };
}

/** How much was read in an hour, or in a minute. */
export function readingSpeed(seconds: number, format: ReadingSpeedFormat, amount: number): number {
  if (seconds < 1) return 0;
  return amount / (seconds / (format === "pagesPerHour" ? 3600 : 60));
}

function titleLine(time: string, page: string): ResultLine | null {
  if (!time) return line("amount", "pageOnly", page);
  if (!page) return line("time", "timeOnly", time);
  const text = translate("readSession.result.timePage", { time, page });
  return { kind: "time", text, values: [time, page] };
}

function line(
  kind: ResultLine["kind"],
  key: TextKeyIn<"readSession.result">,
  value: string,
): ResultLine | null {
  return value ? { kind, text: translate(`readSession.result.${key}`, [value]), values: [value] } : null;
}
