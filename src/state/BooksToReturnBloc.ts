import type { BookEntry } from "@/model/books/BookEntry";
import { type DueDayGroup, groupByDueDay } from "@/model/books/dueDays";
import { listenVisibility } from "@/platform/appVisibility";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import { BookRepo } from "@/storage/books/BookRepo";
import { GetBooksToReturnUseCase } from "@/storage/books/GetBooksToReturnUseCase";
import { RefreshReturnDueDatesUseCase } from "@/storage/books/RefreshReturnDueDatesUseCase";
import { engineOfTexts } from "@/text/texts";
import { type BookChange, followBooks } from "./followBooks";
import { followDay } from "./followDay";
import { planReturnNotices } from "./planReturnNotices";
import { SettingsBloc } from "./SettingsBloc";
import { ViewModel } from "./ViewModel";

interface BooksToReturnState {
  /** The borrowed books that are still here, those first that are due first. */
  books: readonly BookEntry[];
  /** The same by the day on which they are due, the first one first. */
  dueDays: readonly DueDayGroup[];
}

const SETTINGS = [
  "auto_return_overdue_rentals",
  "noti_books_to_return_d_day",
  "noti_books_to_return_d_1",
  "noti_books_to_return_d_3",
];

/** Knows which borrowed books have to go back, and sees to it that the reader hears of it in time. */
export class BooksToReturnBloc extends ViewModel<BooksToReturnState> {
  private refreshed: Promise<void> = Promise.resolve();
  private isAsked = false;

  constructor(
    private readonly books = locate(BookRepo),
    private readonly refreshDueDates = locate(RefreshReturnDueDatesUseCase),
    private readonly getBooksToReturn = locate(GetBooksToReturnUseCase),
    private readonly settings = locate(SettingsBloc),
    private readonly bookEvents = locate(BookEventStreamSwitch),
  ) {
    super({ books: [], dueDays: [] });
  }

  override start(): void {
    const refresh = () => void this.refresh();
    this.own(
      followBooks(
        this.books,
        async (changes) => {
          for (const change of changes) this.follow(change);
        },
        this.bookEvents,
      ),
    );
    this.own(this.bookEvents.listen((command) => command === "listenBookEventStream" && refresh()));
    this.own(
      this.settings.stream.listen(({ keys }) => SETTINGS.some((key) => keys.includes(key)) && refresh()),
    );
    this.own(followDay(refresh));
    // Another day may have begun, and the reader may have allowed notifications.
    this.own(listenVisibility((isVisible) => isVisible && refresh()));
    // The notices are written already.
    engineOfTexts.on("languageChanged", refresh);
    this.own(() => engineOfTexts.off("languageChanged", refresh));
    refresh();
  }

  /** Looks at the borrowed books anew, once for all who ask before it begins. */
  refresh(): Promise<void> {
    if (this.isAsked) return this.refreshed;
    this.isAsked = true;
    this.refreshed = this.refreshed
      .then(() => {
        this.isAsked = false;
        return this.load();
      })
      .catch((error) => logError("The books to return can't be read", error));
    return this.refreshed;
  }

  /** Waits for what is being stored. */
  override async dispose(): Promise<void> {
    super.dispose();
    await this.refreshed;
  }

  private follow({ type, record }: BookChange): void {
    if (!record) return;
    const isListed = this.state.books.some(({ key }) => key === record.key);
    const isOut = type !== "delete" && record.value.nearestDueRental() !== null;
    if (isListed || isOut) void this.refresh();
  }

  private async load(): Promise<void> {
    if (!this.isActive) return;
    await this.refreshDueDates.call(this.settings.settings.autoReturnOverdueRentals);
    const dueDays = groupByDueDay(await this.getBooksToReturn.call());
    this.setState({ books: dueDays.flatMap(({ books }) => books), dueDays });
    await planReturnNotices(
      dueDays.map(({ day }) => day),
      this.settings.settings,
    );
  }
}
