import { createElement } from "react";
import { createRoot } from "react-dom/client";
import { AppRoot } from "@/app/AppRoot";
import { openServices } from "@/app/openServices";
import { screens } from "@/app/screens";
import { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import type { PageType } from "@/model/books/PageType";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { AppTab } from "@/platform/AppTab";
import { locate } from "@/platform/locator";
import { ReadSessionState } from "@/reading/session/ReadSessionState";
import { StartReadingUseCase } from "@/reading/steps/StartReadingUseCase";
import { StreakEventBus } from "@/state/eventBuses";
import { BookRepo } from "@/storage/books/BookRepo";
import { TempBookRepo } from "@/storage/books/TempBookRepo";
import { ReadTimerRecordRepo } from "@/storage/ReadTimerRecordRepo";
import { pushPage, registerScreens } from "@/ui/navigation/navigator";
import "@/ui/theme/tokens.css";

const tab = AppTab.open();
registerScreens(screens);
await openServices(tab);
const isStarted = new Promise<void>((started) => {
  locate(StreakEventBus).listen((event) => event === "checkCurrentStreak" && started());
});
pushPage("main");
createRoot(document.getElementById("root")!).render(createElement(AppRoot, { tab }));

const parts = {
  /** Opens the page on which half an hour with the last pages of a book is saved, as the timer does. */
  async finishBook(): Promise<void> {
    // Else the app may take the timer for one that was left, and open it over the page.
    await isStarted;
    const books = locate(BookRepo);
    await books.addNew(new BookModel("Emma", { totalPage: 300 }), { key: "b" });
    const book = (await locate(StartReadingUseCase).call("b"))!;
    const initialStartTime = Date.now() - 1_800_000;
    await locate(ReadTimerRecordRepo).save({
      bookKey: "b",
      initialStartTime,
      startTime: 0,
      elapsedTime: 1_800_000,
      isPlaying: false,
      countdown: 0,
      countdownStart: 0,
      countdownElapsed: 0,
    });
    const session = ReadSessionState.init(book, 1800, { timerStartMillis: initialStartTime });
    pushPage("read_session_save", { session: { ...session, status: "DONE", page: 300 } });
  },

  /** Opens the page of a book that is read on every evening, an hour and a page at a time, and is at it still. */
  async openBook(sessions: number, pageType: PageType = "PAGE"): Promise<void> {
    const book = new BookModel("Emma", { pageType, totalPage: 10 * sessions });
    const evening = (day: number) => new Date(2024, 0, 1 + day, 20).getTime();
    const read = book.newRead("READING", evening(0));
    for (let page = 1; page <= sessions; page++) {
      const createdAt = evening(page);
      read.pageLogList.push(new PageLogModel({ createdAt, page }));
      read.readTimerList.push(new ReadTimerLogModel({ createdAt, elapsedSec: 3600 }));
    }
    read.followPageLogs(book);
    await locate(BookRepo).addNew(book, { key: "b" });
    pushPage("book_detail", { bookKey: "b" });
  },

  /** Resolves when the next save has noted the book ("noted") or stored it as well; it never goes on from there. */
  stopWhen(point: "noted" | "stored"): Promise<void> {
    const journal = locate(TempBookRepo);
    const add = journal.add.bind(journal);
    return new Promise((reached) => {
      const stop = () => {
        reached();
        return new Promise<never>(() => {});
      };
      if (point === "noted") journal.add = (book) => add(book).then(stop);
      else journal.remove = stop;
    });
  },

  async stored() {
    const [read] = (await locate(BookRepo).get("b"))!.value.reads;
    const isTimerLeft = (await locate(ReadTimerRecordRepo).load()) !== null;
    const { status, comment, readTimerList, pageLogList } = read!;
    return { status, comment, times: readTimerList.length, positions: pageLogList.length, isTimerLeft };
  },
};

declare global {
  /** What the test reaches from outside the page. */
  var readingPage: typeof parts;
}

globalThis.readingPage = parts;
