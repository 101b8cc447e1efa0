import { formatReadTime } from "@/text/durations";
import { translate } from "@/text/texts";
import type { ReadRecordModel } from "./ReadRecordModel";
import { isEnded } from "./ReadStatus";
import { remainingSeconds } from "./readingSpeed";

/**
 * How long the rest of the book will take, with what it is when it stands alone; empty below a minute, once it is over,
 * and where it cannot be told.
 */
export function remainingTimeText(read: ReadRecordModel | null, { isAlone = true } = {}): string {
  const seconds = read && !isEnded(read.status) ? remainingSeconds(read) : 0;
  if (seconds < 60) return "";
  const time = formatReadTime(seconds);
  return isAlone ? translate("books.estimatedRemaining", [time]) : time;
}
