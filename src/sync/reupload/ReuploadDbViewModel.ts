import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { disableWakeLock, setWakeLock } from "@/platform/wakeLock";
import { ViewModel } from "@/state/ViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import { bookSortOfKey } from "@/storage/books/BookSort";
import type { ReuploadDbResult } from "@/storage/sync/InitialSyncResultRepo";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { type FlyingCover, moveCovers } from "./moveCovers";
import { ReuploadDb, type ReuploadMessage } from "./ReuploadDb";

const SETTLE_MS = 500;
const TICK_MS = 1_000;
const LAST_LOOK_MS = 2_000;
/** One a second: more of them are never seen. */
const MOST_COVERS = 100;

export interface ReuploadDbState {
  visible: boolean;
  progress: number;
  message: ReuploadMessage | null;
  hasBooks: boolean;
  waiting: readonly FlyingCover[];
  rising: readonly FlyingCover[];
  leaving: readonly FlyingCover[];
}

/** Sends the whole library, while the reader's covers drift by. */
export class ReuploadDbViewModel extends ViewModel<ReuploadDbState> {
  /** Until then the page stays. */
  isOver = false;

  constructor(
    private readonly result: ReuploadDbResult,
    private readonly close: () => void,
  ) {
    const covers = { waiting: [], rising: [], leaving: [] };
    super({ visible: false, progress: 0, message: null, hasBooks: false, ...covers });
  }

  override start(): void {
    this.after(SETTLE_MS, () => void this.work());
  }

  private async work(): Promise<void> {
    const books = await locate(BookRepo)
      .findSorted({ sort: bookSortOfKey("createdASC"), limit: MOST_COVERS })
      .catch(() => []);
    this.setState({ visible: true, hasBooks: books.length > 0, waiting: coversOf(books) });
    this.tick();
    const ticks = setInterval(() => this.tick(), TICK_MS);
    this.own(() => clearInterval(ticks));

    await setWakeLock(true);
    await locate(ReuploadDb).run(this.result, (progress, message = this.state.message ?? undefined) =>
      this.setState({ progress, message: message ?? null }),
    );
    await disableWakeLock();
    this.after(LAST_LOOK_MS, () => {
      locate(SyncEventBus).send({ type: "start" });
      this.isOver = true;
      this.close();
    });
  }

  private tick(): void {
    this.setState(moveCovers(this.state, Date.now()));
  }
}

function coversOf(books: readonly BookEntry[]): FlyingCover[] {
  const paths = [...new Set(books.map(({ value }) => value.image).filter(Boolean))];
  return paths.map((path, index) => {
    const offset = (index % 5) * 0.2 * (index % 2 === 0 ? 1 : -1);
    return { path, x: offset * 50, y: 0, turn: offset * 18, since: 0 };
  });
}
