import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { setDayStartHour } from "@/model/stats/readingDays";
import { memoryDatabases } from "@/platform/testing/memoryDatabase";
import { memoryStorage } from "../testing/memoryStorage";
import { BookDayRepo, booksOn } from "./BookDayRepo";
import { CalcStreakCachesUseCase } from "./CalcStreakCachesUseCase";

process.env.TZ = "Europe/Berlin";

beforeEach(() => setDayStartHour(0));
afterEach(() => setDayStartHour(0));

const at = (text: string) => new Date(text).getTime();
const bookReadAt = (...starts: string[]) =>
  new BookModel("Dune", {
    reads: starts.map((start, index) => new ReadRecordModel({ nth: index + 1, start: at(start) })),
  });

async function open(databases = memoryDatabases()) {
  const storage = await memoryStorage(databases);
  const days = new BookDayRepo(storage.main, storage.books);
  const calc = new CalcStreakCachesUseCase(storage.main, storage.books, days);
  return {
    ...storage,
    days,
    calc,
    booksByDay: async () => Object.fromEntries(await days.booksByDay(["read"])),
  };
}

test("the days of books follow every way to store, change and delete them", async () => {
  const { books, booksByDay } = await open();
  await books.addNew(bookReadAt("2024-05-01T12:00", "2024-05-01T20:00"), { key: "a" });
  const others = ["b", "c"].map(
    (key) => new KeyedRecord(key, bookReadAt("2024-05-01T12:00", "2024-05-02T12:00")),
  );
  await books.putAll(others, { delta: null });
  expect(await booksByDay()).toEqual({ "2024-05-01": ["a", "b", "c"], "2024-05-02": ["b", "c"] });

  await books.change("b", (book) => {
    book.reads = bookReadAt("2024-05-03T12:00").reads;
  });
  await books.change("c", (book) => {
    book.title = "Emma";
  });
  expect(await booksByDay()).toEqual({ "2024-05-01": ["a", "c"], "2024-05-02": ["c"], "2024-05-03": ["b"] });
  const found = await books.find({ filter: booksOn(["read"], { from: "2024-05-02", to: "2024-05-02" }) });
  expect(found.map(({ key }) => key)).toEqual(["c"]);

  await books.remove(others[1]!);
  expect(await booksByDay()).toEqual({ "2024-05-01": ["a"], "2024-05-03": ["b"] });
  await books.clear();
  expect(await booksByDay()).toEqual({});
});

test("finished readings are counted in the month of their end, and in one year only", async () => {
  setDayStartHour(4);
  const { books, days } = await open();
  const ends = ["2023-06-10T12:00", "2024-01-01T02:00", "2024-03-01T02:00", "2024-03-01T02:00"];
  const reads = ends.map(
    (end, index) => new ReadRecordModel({ nth: index + 1, status: "DONE", start: 1, end: at(end) }),
  );
  await books.addNew(new BookModel("Dune", { reads }));
  expect(await days.doneByMonth(2023)).toEqual([0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1]);
  expect(await days.doneByMonth(2024)).toEqual([0, 0, 2, 0, 0, 0, 0, 0, 0, 0, 0, 0]);
  expect(await days.doneYears()).toEqual([2024, 2023]);
});

test("all days are made anew when they begin at another hour, and not otherwise", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const databases = memoryDatabases();
  const first = await open(databases);
  const shelf = Array.from(
    { length: 450 },
    (_, index) => new KeyedRecord(`k${index}`, bookReadAt("2024-05-02T02:00")),
  );
  await first.books.putAll(shelf, { delta: null });
  await (await first.main.database()).write([{ sql: "update books set value = '{' where key = 'k7'" }]);
  await first.calc.call();
  expect((await first.days.booksByDay(["read"])).get("2024-05-02")).toHaveLength(449);

  const heard = vi.fn();
  first.days.madeAnew.listen(heard);
  await first.calc.call();
  expect(heard).not.toHaveBeenCalled();
  // The reader thinks again while half of the days are made.
  setDayStartHour(4);
  const inTurn = first.books.inTurn.bind(first.books);
  let slices = 0;
  vi.spyOn(first.books, "inTurn").mockImplementation((task) => {
    if (++slices === 2) setDayStartHour(1);
    return inTurn(task);
  });
  await Promise.all([first.calc.call(), first.calc.call()]);
  expect([...(await first.days.readDays())]).toEqual(["2024-05-02"]);
  expect(heard).toHaveBeenCalledOnce();

  // The app was closed before another hour could take hold.
  await first.main.close();
  setDayStartHour(4);
  const second = await open(databases);
  await second.calc.call();
  expect([...(await second.days.readDays())]).toEqual(["2024-05-01"]);
});
