import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { RentalModel } from "@/model/books/RentalModel";
import { addDays, startOfDate } from "@/model/calendarDays";
import { locate } from "@/platform/locator";
import { NotificationService } from "@/platform/NotificationService";
import { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import { memoryServices } from "@/storage/testing/memoryServices";
import { BooksToReturnBloc } from "./BooksToReturnBloc";
import { SettingsBloc } from "./SettingsBloc";

beforeEach(() => {
  vi.stubEnv("TZ", "Europe/Berlin");
  vi.useFakeTimers({ now: new Date(2026, 2, 28, 12), toFake: ["Date"] });
  vi.stubGlobal("document", new EventTarget());
});
afterEach(() => {
  vi.unstubAllEnvs();
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

async function follow() {
  const storage = await memoryServices();
  const settings = locate(SettingsBloc);
  const bookEvents = locate(BookEventStreamSwitch);
  const bloc = locate(BooksToReturnBloc);
  const plan = vi.spyOn(NotificationService, "plan");
  bloc.start();
  return {
    books: storage.books,
    settings,
    bookEvents,
    lend(title: string, ...days: number[]) {
      const rentalAt = addDays(startOfDate(new Date()), -10).getTime();
      const rentals = days.map((left) => new RentalModel({ rentalAt, days: 10 + left }));
      return storage.books.addNew(new BookModel(title, { rentals }), { key: title });
    },
    /** What is due, and the days of the notices. */
    state() {
      const due = bloc.state.dueDays.map(({ day, books }) => [
        `${day.getMonth() + 1}/${day.getDate()}`,
        ...books.map(({ key }) => key),
      ]);
      return [due, plan.mock.lastCall?.[1].map(({ time }) => new Date(time).getDate())];
    },
  };
}

test("the books to return follow what happens to their loans, and the notices follow them", async () => {
  const { books, settings, bookEvents, lend, state } = await follow();
  await lend("late", -1);
  await lend("both", 2, 5);
  await lend("soon", 2);
  await lend("mine");
  await expect.poll(state).toEqual([[["3/30", "both", "soon"]], [29, 30]]);
  // The clocks have gone forward since; its due day has not moved.
  expect((await books.get("late"))!.value.rentals[0]!.returnedAt).toBe(new Date(2026, 2, 27).getTime());

  await bookEvents.whilePaused(() =>
    books.change("both", (book) => {
      book.nearestDueRental()!.markReturned();
      book.refreshNearestReturnDue();
    }),
  );
  await books.remove((await books.get("soon"))!);
  settings.change((record) => {
    record.notiBooksToReturnD1 = false;
  });
  await settings.update();
  await expect.poll(state).toEqual([[["4/2", "both"]], [30, 2]]);
});

test("without a day to be told on, no notice comes, not even of an overdue book", async () => {
  const { settings, lend, state } = await follow();
  settings.change((record) => {
    record.autoReturnOverdueRentals = false;
    Object.assign(record, { notiBooksToReturnDDay: false, notiBooksToReturnD1: false });
  });
  await settings.update();
  await lend("late", -1);
  await expect.poll(state).toEqual([[["3/27", "late"]], [29, 30, 31, 1, 2, 3]]);
  settings.setUnsaved("notiBooksToReturnD3", false);
  await settings.update();
  await expect.poll(state).toEqual([[["3/27", "late"]], []]);
});

test("without automatic return an overdue book stays, also when that is switched on later", async () => {
  const { settings, lend, state } = await follow();
  settings.change((record) => {
    record.autoReturnOverdueRentals = false;
  });
  await settings.update();
  await lend("late", -1);
  await expect.poll(state).toEqual([[["3/27", "late"]], [29, 30, 31, 1, 2, 3]]);
  settings.change((record) => {
    record.autoReturnOverdueRentals = true;
  });
  await settings.update();
  await lend("soon", 1);
  await expect.poll(state).toEqual([
    [
      ["3/27", "late"],
      ["3/29", "soon"],
    ],
    [29, 30, 31, 1, 2, 3],
  ]);
});
