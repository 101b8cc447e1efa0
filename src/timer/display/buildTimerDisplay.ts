/*
 * Packs a timer and its translated texts into plain data for the service worker.
 */
import { lookupText, translate } from "@/text/texts";
import { TimerState } from "../TimerState";
import type { TimerDisplay } from "./TimerDisplay";

export function buildTimerDisplay(bookTitle: string, bookCoverPath: string, timer: TimerState): TimerDisplay {
  // One reading of the clock serves both times, so they agree: at 20:30 with 10 minutes read the
  // start is 20:20, pauses left out.
  const now = Date.now();
  const elapsedTimeInMs = TimerState.elapsedMillis(timer, now);
  return {
    bookTitle,
    bookCoverPath,
    elapsedTimeInMs,
    timerStartTimeInMs: now - elapsedTimeInMs,
    isPlaying: timer.isPlaying,
    labelReading: translate("readTimer.reading"),
    labelPaused: translate("readTimer.paused"),
    labelPause: translate("readTimer.pause"),
    labelResume: translate("readTimer.resume"),
    labelDone: lookupText("done"),
  };
}
