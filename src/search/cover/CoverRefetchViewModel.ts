import { logError } from "@/platform/log";
import { ViewModel } from "@/state/ViewModel";
import type { BookEntry, CoverRefetcher } from "./refetchCovers";

const START_MS = 500;
const TICK_MS = 500;
/** How long a cover is seen before it goes again. */
const FLIGHT_MS = 2000;
const LANDING_MS = 5000;

interface FoundCover {
  path: string;
  x: number;
  y: number;
  /** In degrees. */
  turn: number;
  /** When it came where it is now. */
  since: number;
}

export interface CoverRefetchState {
  /** The books that have been looked after, with and without success. */
  processed: number;
  flying: readonly FoundCover[];
  landing: readonly FoundCover[];
}

/** Looks for the covers of many books, one after the other, and shows what it finds. */
export class CoverRefetchViewModel extends ViewModel<CoverRefetchState> {
  private waiting: FoundCover[] = [];

  constructor(
    readonly books: readonly BookEntry[],
    private readonly refetcher: CoverRefetcher,
    /** Runs at the end, unless no store has answered: then the next time may be better. */
    private readonly finish: () => unknown,
  ) {
    super({ processed: 0, flying: [], landing: [] });
  }

  get isFinished(): boolean {
    return this.state.processed === this.books.length;
  }

  override start(): void {
    const ticks = setInterval(() => this.tick(Date.now()), TICK_MS);
    this.own(() => clearInterval(ticks));
    this.after(START_MS, () => void this.run());
  }

  private async run(): Promise<void> {
    let answers = 0;
    for (const book of this.books) {
      if (!this.isActive) return;
      try {
        const isFound = await this.refetcher.call(book);
        answers++;
        if (isFound) this.waiting.push(this.coverOf(book));
      } catch (error) {
        logError("A cover can't be looked for", error);
      }
      this.setState({ processed: this.state.processed + 1 });
    }
    if (answers > 0) await this.finish();
  }

  /** They lie around the middle as if thrown there. */
  private coverOf({ value }: BookEntry): FoundCover {
    const place = this.state.processed % 5;
    const x = place * 0.2 * (place % 2 === 0 ? 1 : -1);
    return { path: value.image, x: x * 100, y: 0, turn: x * 18, since: 0 };
  }

  private tick(now: number): void {
    const next = this.waiting.shift();
    const { flying, landing } = this.state;
    const [first] = flying;
    const lands = first !== undefined && now - first.since >= FLIGHT_MS;
    const staying = landing.filter(({ since }) => now - since < LANDING_MS);
    if (!next && !lands && staying.length === landing.length) return;
    this.setState({
      flying: [...(lands ? flying.slice(1) : flying), ...(next ? [{ ...next, since: now }] : [])],
      landing: lands ? [...staying, { ...first, since: now }] : staying,
    });
  }
}
