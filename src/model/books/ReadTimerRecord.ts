import { type JsonMap, readInteger, readRequiredText, readTruth } from "../JsonMap";

/** The reading timer as it outlives a closed app. All times are epoch milliseconds, all spans milliseconds. */
export interface ReadTimerRecord {
  bookKey: string;
  /** When the session began; pauses don't change it. */
  initialStartTime: number;
  /** When the present stretch began; 0 while paused. */
  startTime: number;
  /** What was read before the present stretch. */
  elapsedTime: number;
  /** The length of the countdown; 0 without one. */
  countdown: number;
  countdownStart: number;
  countdownElapsed: number;
  isPlaying: boolean;
}

function fromJson(map: JsonMap): ReadTimerRecord {
  return {
    bookKey: readRequiredText(map, "book_key"),
    initialStartTime: readInteger(map, "initial_start_time_in_ms"),
    startTime: readInteger(map, "start_time_in_ms"),
    elapsedTime: readInteger(map, "elapsed_time_in_ms"),
    countdown: readInteger(map, "countdown_in_ms"),
    countdownStart: readInteger(map, "countdown_start_in_ms"),
    countdownElapsed: readInteger(map, "countdown_elapsed_in_ms"),
    isPlaying: readTruth(map, "is_playing"),
  };
}

function toJson(record: ReadTimerRecord): JsonMap {
  return {
    book_key: record.bookKey,
    initial_start_time_in_ms: record.initialStartTime,
    start_time_in_ms: record.startTime,
    elapsed_time_in_ms: record.elapsedTime,
    countdown_in_ms: record.countdown,
    countdown_start_in_ms: record.countdownStart,
    countdown_elapsed_in_ms: record.countdownElapsed,
    is_playing: record.isPlaying,
  };
}

export const ReadTimerRecord = { fromJson, toJson };
