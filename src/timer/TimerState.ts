import type { ReadTimerRecord } from "@/model/books/ReadTimerRecord";

/** The reading timer: the times that are stored, so that it goes on while the app is closed. */
export type TimerState = Readonly<ReadTimerRecord>;

function stopped(bookKey: string): TimerState {
  return {
    bookKey,
    initialStartTime: 0,
    startTime: 0,
    elapsedTime: 0,
    countdown: 0,
    countdownStart: 0,
    countdownElapsed: 0,
    isPlaying: false,
  };
}

/** Since a time; nothing when there is none, or when the clock was set back behind it. */
const since = (start: number, now: number) => (start < 1 ? 0 : Math.max(0, now - start));

/** How long was read. */
function elapsedMillis(timer: TimerState, now = Date.now()): number {
  return timer.elapsedTime + since(timer.startTime, now);
}

function countdownElapsedMillis(timer: TimerState, now = Date.now()): number {
  return timer.countdown < 1 ? 0 : timer.countdownElapsed + since(timer.countdownStart, now);
}

function countdownRemainMillis(timer: TimerState, now = Date.now()): number {
  return Math.max(0, timer.countdown - countdownElapsedMillis(timer, now));
}

/** Starts or goes on. What has run so far is kept, also of a timer that runs already. */
function play(timer: TimerState, now = Date.now()): TimerState {
  return {
    ...pause(timer, now),
    initialStartTime: timer.initialStartTime || now,
    startTime: now,
    countdownStart: now,
    isPlaying: true,
  };
}

function pause(timer: TimerState, now = Date.now()): TimerState {
  return {
    ...timer,
    elapsedTime: elapsedMillis(timer, now),
    countdownElapsed: countdownElapsedMillis(timer, now),
    startTime: 0,
    countdownStart: 0,
    isPlaying: false,
  };
}

/** With a countdown from now on; 0 for none. */
function withCountdown(timer: TimerState, countdown: number, now = Date.now()): TimerState {
  const countdownStart = timer.isPlaying && countdown > 0 ? now : 0;
  return { ...timer, countdown, countdownStart, countdownElapsed: 0 };
}

/** The same timer on a clock that was changed by so much. */
function onChangedClock(timer: TimerState, change: number): TimerState {
  const moved = (time: number) => (time < 1 ? 0 : time + change);
  return {
    ...timer,
    initialStartTime: moved(timer.initialStartTime),
    startTime: moved(timer.startTime),
    countdownStart: moved(timer.countdownStart),
  };
}

export const TimerState = {
  stopped,
  elapsedMillis,
  countdownElapsedMillis,
  countdownRemainMillis,
  play,
  pause,
  withCountdown,
  onChangedClock,
};
