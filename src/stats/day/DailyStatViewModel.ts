import {
  formatDayKey,
  parseDayKey,
  readingDayKey,
  readingDayRange,
  readingDayStart,
  readingDaysBetween,
} from "@/model/stats/readingDays";
import { locate } from "@/platform/locator";
import { dayTimeline } from "@/reading/history/dayTimeline";
import type { TimelineEntry } from "@/reading/history/timelineEntries";
import { SettingsBloc } from "@/state/SettingsBloc";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookDayRepo } from "@/storage/books/BookDayRepo";
import { GoalRepo } from "@/storage/goals/GoalRepo";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import type { StripDay } from "@/ui/strips/DayCell";
import { GetDailyGoalProgressUseCase, type GoalProgress } from "../goals/GetDailyGoalProgressUseCase";
import { LoadStripDaysUseCase } from "./LoadStripDaysUseCase";

interface DailyStatState {
  /** The start of the reading day that was chosen. */
  selectedDay: Date;
  /** The oldest first. */
  days: StripDay[];
  /** The one that was chosen before, until this one is read; null at first. */
  shown: ShownDay | null;
}

interface ShownDay extends GoalProgress {
  /** How many notes were written to each book. */
  noteCounts: ReadonlyMap<string, number>;
  timeline: TimelineEntry[];
}

const DAYS_BEFORE = 14;
const DAYS_AFTER = 3;
const DAYS_EARLIER = 21;

/** One day of reading, and the strip of days to choose it from. */
export class DailyStatViewModel extends SummaryViewModel<DailyStatState> {
  // Dates, not moments: days can begin at another hour while the page is open.
  private selected: string;
  private first: string;
  private loadingEarlier = false;

  constructor(
    private readonly getProgress = locate(GetDailyGoalProgressUseCase),
    private readonly loadStripDays = locate(LoadStripDaysUseCase),
    private readonly notes = locate(NoteRepo),
  ) {
    const today = readingDayStart(Date.now());
    super({ selectedDay: today, days: [], shown: null });
    this.selected = formatDayKey(today);
    this.first = formatDayKey(readingDayStart(today, { shift: -DAYS_BEFORE }));
    this.setState({ days: this.daysOfStrip().map(withoutFigures) });
  }

  override start(): void {
    this.follow(locate(BookDayRepo).changes);
    this.follow(this.notes.changes);
    this.follow(locate(GoalRepo).changes);
    this.followSettings(() => locate(SettingsBloc).settings.dailyStatBookTypes);
    this.followReadingDay();
    super.start();
  }

  async selectDay(day: Date): Promise<void> {
    const key = readingDayKey(day);
    if (key === this.selected) return;
    this.selected = key;
    this.setState({ selectedDay: readingDayStart(day) });
    await this.loadDay();
  }

  /** Puts three more weeks before the first day of the strip. */
  async loadEarlier(): Promise<void> {
    if (this.loadingEarlier) return;
    this.loadingEarlier = true;
    try {
      this.first = formatDayKey(readingDayStart(parseDayKey(this.first)!, { shift: -DAYS_EARLIER }));
      await this.loadStrip();
    } finally {
      this.loadingEarlier = false;
    }
  }

  protected async load(): Promise<Partial<DailyStatState>> {
    await Promise.all([this.loadDay(), this.loadStrip()]);
    return {};
  }

  private async loadStrip(): Promise<void> {
    await this.latest(
      "strip",
      () => this.loadStripDays.call(this.daysOfStrip()),
      (days) => this.setState({ days }),
    );
  }

  private async loadDay(): Promise<void> {
    const selectedDay = parseDayKey(this.selected)!;
    await this.latest(
      "day",
      () => this.readDay(selectedDay),
      (shown) => this.setState({ selectedDay, shown }),
    );
  }

  private async readDay(day: Date): Promise<ShownDay> {
    const [progress, notes] = await Promise.all([
      this.getProgress.call(day),
      this.notes.readTimes(readingDayRange(day)),
    ]);
    const noteCounts = new Map<string, number>();
    for (const { bookKey } of notes) noteCounts.set(bookKey, (noteCounts.get(bookKey) ?? 0) + 1);
    const { dailyStatBookTypes } = locate(SettingsBloc).settings;
    const counted = progress.books.filter(({ value }) => dailyStatBookTypes.includes(value.bookType));
    return { ...progress, noteCounts, timeline: dayTimeline(counted, day) };
  }

  /** From the first one that was asked for to a few days ahead. */
  private daysOfStrip(): Date[] {
    const last = readingDayStart(Date.now(), { shift: DAYS_AFTER });
    return readingDaysBetween(parseDayKey(this.first)!, last);
  }
}

function withoutFigures(day: Date): StripDay {
  return { day, hasActivity: false, goalRatio: 0 };
}
