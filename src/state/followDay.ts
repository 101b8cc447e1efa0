import { formatDayKey, readingDayKey } from "@/model/stats/readingDays";
import type { Unsubscribe } from "@/platform/EventStream";

const MINUTE = 60_000;

/** Tells when another date or another reading day begins while the app is open. */
export function followDay(onNewDay: () => void): Unsubscribe {
  const present = () => formatDayKey(new Date()) + readingDayKey(Date.now());
  let day = present();
  const look = () => {
    if (present() === day) return;
    day = present();
    onNewDay();
  };
  const timer = setInterval(look, MINUTE);
  return () => clearInterval(timer);
}
