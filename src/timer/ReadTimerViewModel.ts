import type { BookEntry } from "@/model/books/BookEntry";
import { isAppVisible, listenVisibility } from "@/platform/appVisibility";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { NotificationService } from "@/platform/NotificationService";
import { disableWakeLock, setWakeLock } from "@/platform/wakeLock";
import { ReadSessionState } from "@/reading/session/ReadSessionState";
import { SettingsBloc } from "@/state/SettingsBloc";
import { ViewModel } from "@/state/ViewModel";
import { GetBookByKeyUseCase } from "@/storage/books/GetBookByKeyUseCase";
import { ReadTimerRecordRepo } from "@/storage/ReadTimerRecordRepo";
import { translate } from "@/text/texts";
import { loadPicture } from "@/ui/pictures/loadPicture";
import { ChangedClock } from "./ChangedClock";
import { buildTimerDisplay } from "./display/buildTimerDisplay";
import { LiveActivityService } from "./display/LiveActivityService";
import { TimerState } from "./TimerState";

interface ReadTimerState {
  timer: TimerState;
  /** Whole seconds of reading. */
  seconds: number;
  /** Until the countdown ends. */
  secondsLeft: number;
}

/** What the timer asks of its page. */
interface TimerScreen {
  /** A countdown of so many seconds is over. */
  onCountdownEnd(seconds: number): void;
  /** The reader has said outside the app that he is done. */
  onDone(): void;
}

/** The number of its notification. */
const COUNTDOWN_END = 99;

/** Times one session of reading. */
export class ReadTimerViewModel extends ViewModel<ReadTimerState> {
  private readonly clock = new ChangedClock();
  private isInSight = isAppVisible();
  private ticking: ReturnType<typeof setTimeout> | undefined;
  private cover = "";
  private isBeingSaved = false;

  constructor(
    private readonly book: BookEntry,
    private readonly screen: TimerScreen,
  ) {
    super({ timer: TimerState.stopped(book.key), seconds: 0, secondsLeft: 0 });
  }

  override start(): void {
    this.own(listenVisibility((isVisible) => (isVisible ? this.comeBack() : this.leave())));
    this.own(LiveActivityService.listen(() => this.takeActions()));
    this.own(() => clearTimeout(this.ticking));
    this.own(() => NotificationService.cancel(COUNTDOWN_END));
    this.own(disableWakeLock);
    void this.open();
  }

  /** Starts, or goes on. */
  play(time?: number): void {
    this.change((timer) => TimerState.play(timer, time));
    this.prepare();
  }

  pause(time?: number): void {
    this.change((timer) => TimerState.pause(timer, time));
    this.prepare();
  }

  /** From now on; 0 seconds take it away. */
  setCountdown(seconds: number): void {
    this.change((timer) => TimerState.withCountdown(timer, seconds * 1000));
    this.prepare();
  }

  /** Hands the session over to be saved. Answers whether it was; otherwise the timer can go on. */
  async finish(save: (session: ReadSessionState) => Promise<boolean>): Promise<boolean> {
    if (this.isBeingSaved) return false;
    this.isBeingSaved = true;
    this.pause();
    try {
      return await save(await this.session());
    } finally {
      this.isBeingSaved = false;
    }
  }

  discard(): Promise<void> {
    return locate(ReadTimerRecordRepo).clear();
  }

  /** Goes on with the timer that was left with this book, or begins a new one. */
  private async open(): Promise<void> {
    LiveActivityService.stopTimer();
    const stored = await locate(ReadTimerRecordRepo).load();
    const wasLeft = stored?.bookKey === this.book.key;
    if (wasLeft) this.setState({ timer: stored });
    await this.takeActions(wasLeft);
    if (!this.isActive) return;
    const isPlaying = wasLeft ? this.state.timer.isPlaying : locate(SettingsBloc).settings.autoReadTimerStart;
    if (isPlaying) this.play();
    else this.refresh();
    this.cover = await loadPicture(this.book.value.image).catch(() => "");
  }

  /** Does what the reader asked for outside the app, as of the time when he did. */
  private async takeActions(isWanted = true): Promise<void> {
    const actions = await LiveActivityService.takeActions();
    if (!isWanted || !this.isActive || this.isBeingSaved) return;
    for (const { action, time } of actions) {
      if (action === "resume") this.play(time);
      else this.pause(time);
      if (action === "done") this.screen.onDone();
    }
  }

  private leave(): void {
    this.followClock();
    this.isInSight = false;
    if (!this.state.timer.isPlaying) return;
    // What was read until now is safe then, whatever becomes of the app and of the clock.
    this.change((timer) => TimerState.play(timer));
    LiveActivityService.create(buildTimerDisplay(this.book.value.title, this.cover, this.state.timer));
  }

  private async comeBack(): Promise<void> {
    this.followClock();
    this.isInSight = true;
    LiveActivityService.stopTimer();
    await this.takeActions();
    this.refresh();
  }

  private async session(): Promise<ReadSessionState> {
    const { timer, seconds } = this.state;
    const book = (await locate(GetBookByKeyUseCase).call(this.book.key)) ?? this.book;
    return ReadSessionState.init(book, seconds, { timerStartMillis: timer.initialStartTime });
  }

  private change(edit: (timer: TimerState) => TimerState): void {
    this.followClock();
    this.setTimer(edit(this.state.timer));
    this.refresh();
  }

  private followClock(): void {
    const change = this.clock.takeChange(this.isInSight);
    if (change !== 0) this.setTimer(TimerState.onChangedClock(this.state.timer, change));
  }

  private setTimer(timer: TimerState): void {
    this.setState({ timer });
    locate(ReadTimerRecordRepo)
      .save(timer)
      .catch((error) => logError("The reading timer can't be stored", error));
  }

  /** Lets the device follow: it stays awake, and tells when the countdown ends. */
  private prepare(): void {
    const { timer } = this.state;
    void setWakeLock(timer.isPlaying && locate(SettingsBloc).settings.wakeLockOnReadTimer);
    const left = TimerState.countdownRemainMillis(timer);
    const ends = timer.isPlaying && left > 100;
    const notice = {
      id: COUNTDOWN_END,
      title: translate("readTimer.countdown.end"),
      time: Date.now() + left,
    };
    NotificationService.plan("timer", ends ? [notice] : []).catch((error) =>
      logError("The end of the countdown can't be planned", error),
    );
    if (!ends) void NotificationService.cancel(COUNTDOWN_END);
  }

  /** Shows the present time; from then on once a second, while the timer runs in sight of the reader. */
  private refresh(): void {
    clearTimeout(this.ticking);
    const { timer } = this.state;
    const elapsed = TimerState.elapsedMillis(timer);
    const left = TimerState.countdownRemainMillis(timer);
    this.setState({ seconds: Math.trunc(elapsed / 1000), secondsLeft: Math.ceil(left / 1000) });
    if (!this.isInSight || !this.isActive) return;
    if (timer.countdown > 0 && left === 0) {
      this.setTimer(TimerState.withCountdown(timer, 0));
      this.screen.onCountdownEnd(timer.countdown / 1000);
    }
    if (!timer.isPlaying) return;
    const untilNext = 1000 - (elapsed % 1000);
    this.ticking = setTimeout(() => this.tick(), left > 0 ? Math.min(untilNext, left) : untilNext);
  }

  private tick(): void {
    this.followClock();
    this.refresh();
  }
}
