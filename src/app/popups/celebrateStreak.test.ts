import { afterEach, expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { locate, resetLocator } from "@/platform/locator";
import { memoryReading } from "@/reading/testing/memoryReading";
import { AppEventBus, StreakEventBus } from "@/state/eventBuses";
import { StreakBloc } from "@/stats/streak/StreakBloc";
import { routeStack } from "@/ui/navigation/RouteStack";
import { celebrateStreak } from "./celebrateStreak";

afterEach(async () => {
  routeStack.clear();
  await resetLocator();
});

const rest = () => new Promise((resolve) => setTimeout(resolve, 100));

test.each(["daily", "weekly"] as const)(
  "a book that was only begun is celebrated back on the main page, unless it was taken back: %s",
  async (streakType) => {
    const { storage, settings } = await memoryReading();
    settings.settings.streakType = streakType;
    locate(StreakBloc);
    locate(StreakEventBus).send("checkCurrentStreak");
    let shown = 0;
    locate(AppEventBus).listen((event) => {
      if (event.type !== "streakChanged") return;
      if (event.hasRead) shown++;
      else void celebrateStreak(event);
    });
    routeStack.open({ name: "main", transition: "none" });
    const openBook = () => routeStack.open({ name: "book_detail", transition: "none" });
    const begin = async () => {
      await rest();
      return storage.books.addNew(
        new BookModel("Dune", { reads: [new ReadRecordModel({ nth: 1, start: Date.now() })] }),
      );
    };

    let page = openBook();
    const { key } = await begin();
    await rest();
    await storage.books.change(key, (book) => {
      book.reads = [];
    });
    await rest();
    page.close();
    await rest();
    expect(shown).toBe(0);

    page = openBook();
    await storage.books.remove(await begin());
    await begin();
    await rest();
    expect(shown).toBe(0);
    page.close();
    await rest();
    expect(shown).toBe(1);
  },
);
