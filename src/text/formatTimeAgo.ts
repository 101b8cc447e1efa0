import type { TextKey } from "./textKeys";
import { translate, translateCount } from "./texts";

const UNITS: [milliseconds: number, text: TextKey][] = [
  [86_400_000, "time.days"],
  [3_600_000, "time.hours"],
  [60_000, "time.minutes"],
  [1000, "time.seconds"],
];

/** "3 hours ago". */
export function formatTimeAgo(time: number): string {
  const elapsed = Date.now() - time;
  const unit = UNITS.find(([milliseconds]) => elapsed >= milliseconds);
  if (!unit || elapsed < 11_000) return translate("time.justBefore");
  const [milliseconds, text] = unit;
  return translate("time.ago", { time: translateCount(text, Math.floor(elapsed / milliseconds)) });
}
