import { formatReadTime, formatReadTimeShort } from "@/text/durations";
import { translate } from "@/text/texts";
import type { ReadRecordModel } from "./ReadRecordModel";
import { isEnded } from "./ReadStatus";
import { remainingSeconds } from "./readingSpeed";

/** How long the rest of the book will take; empty below a minute, once it is over, and where it cannot be told. */
export function remainingTimeText(read: ReadRecordModel | null, { short = true } = {}): string {
  const seconds = read && !isEnded(read.status) ? remainingSeconds(read) : 0;
  if (seconds < 60) return "";
  return short
    ? translate("books.estimatedRemaining", [formatReadTimeShort(seconds)])
    : formatReadTime(seconds);
}
