/** What the system shows of the reading timer while the app is out of sight. */
export interface TimerDisplay {
  bookTitle: string;
  /** An address; empty without a cover. */
  bookCoverPath: string;
  elapsedTimeInMs: number;
  /** When it would have started without any pause. */
  timerStartTimeInMs: number;
  isPlaying: boolean;
  labelReading: string;
  labelPaused: string;
  labelPause: string;
  labelResume: string;
  labelDone: string;
}

/** What the reader did there. */
export interface TimerAction {
  action: "pause" | "resume" | "done";
  time: number;
}

/** What the page tells the service worker; null takes the display away. */
export interface TimerMessage {
  timerDisplay: TimerDisplay | null;
}

/**
 * The store in which the service worker notes actions: the app may be closed. It is built apart from the app, so they
 * share types alone.
 */
export type TimerActionStore = "timer-actions";
