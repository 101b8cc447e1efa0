import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookDayRepo } from "@/storage/books/BookDayRepo";

export interface RewindYearItem {
  year: number;
  /** A year can be looked back on from its December. */
  available: boolean;
  /** The reader has seen its review. */
  seen: boolean;
}

interface RewindYears {
  /** The latest first; null until they are known. */
  years: readonly RewindYearItem[] | null;
}

/** The years in which books were finished. */
export class RewindYearsViewModel extends SummaryViewModel<RewindYears> {
  constructor() {
    super({ years: null });
  }

  override start(): void {
    this.follow(locate(BookDayRepo).changes);
    const { settings } = locate(SettingsBloc);
    this.followSettings(() => settings.checkedRewinds);
    this.followReadingDay();
    super.start();
  }

  protected async load() {
    const now = new Date();
    const { checkedRewinds } = locate(SettingsBloc).settings;
    const years = await locate(BookDayRepo).doneYears();
    return {
      years: years.map((year) => ({
        year,
        available: isReviewReady(year, now),
        seen: checkedRewinds.includes(year),
      })),
    };
  }
}

export function isReviewReady(year: number, now: Date): boolean {
  return year < now.getFullYear() || (year === now.getFullYear() && now.getMonth() === 11);
}
