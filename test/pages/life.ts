import { createElement } from "react";
import { createRoot } from "react-dom/client";
import { AppRoot } from "@/app/AppRoot";
import { openServices } from "@/app/openServices";
import { screens } from "@/app/screens";
import { AppTab } from "@/platform/AppTab";
import { locate } from "@/platform/locator";
import { ReadSessionState } from "@/reading/session/ReadSessionState";
import { SaveReadSessionUseCase } from "@/reading/session/SaveReadSessionUseCase";
import { SettingsBloc } from "@/state/SettingsBloc";
import { openRewind } from "@/stats/review/openRewind";
import { BookRepo } from "@/storage/books/BookRepo";
import { buildBookFilters } from "@/storage/books/bookFilters";
import { CalcStreakCachesUseCase } from "@/storage/books/CalcStreakCachesUseCase";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { pushPage, registerScreens, returnToFirstPage, topScreenName } from "@/ui/navigation/navigator";
import type { ScreenName } from "@/ui/navigation/screens";
import "@/ui/theme/tokens.css";
import { readingLife } from "../sample/readingLife";

const nextFrame = () => new Promise<number>((painted) => requestAnimationFrame(painted));
const pause = (milliseconds: number) => new Promise((done) => setTimeout(done, milliseconds));

async function timeUntilShown(words: string, open: () => unknown): Promise<number> {
  const isShown = () =>
    [...document.querySelectorAll("[role=main]:not([inert])")].at(-1)?.innerHTML.includes(words);
  await nextFrame();
  const start = performance.now();
  open();
  // The page below may have the same words.
  await nextFrame();
  while (topScreenName() === "main" || !isShown()) await nextFrame();
  const time = performance.now() - start;
  await pause(500);
  returnToFirstPage();
  await pause(500);
  return time;
}

/** The app of somebody who has read thousands of books in ten years. */
const parts = {
  async fill(): Promise<void> {
    const { books, notes } = readingLife({ books: 10_000, notes: 5000, years: 10, sittings: 27 });
    await locate(BookRepo).putAll(books, { delta: null, notify: false });
    await locate(NoteRepo).putAll(notes, { delta: null, notify: false });
    await locate(CalcStreakCachesUseCase).call();
  },

  /** Milliseconds from the tap that opens a page until it shows some words, or some other part of its source. */
  timeTo(screen: ScreenName, words: string): Promise<number> {
    return timeUntilShown(words, () => pushPage(screen as "streak"));
  },

  timeToReview(): Promise<number> {
    return timeUntilShown("Year in review", () => openRewind(new Date().getFullYear() - 1));
  },

  /** The longest frame of the home page in the second after a session is saved, in milliseconds. */
  async frameAfterSession(): Promise<number> {
    const filter = buildBookFilters({ statuses: ["READING"] })[0]!;
    const [book] = await locate(BookRepo).find({ filter, limit: 1 });
    const session = ReadSessionState.init(book!, 600);
    let longest = 0;
    let last = await nextFrame();
    const end = last + 1000;
    void locate(SaveReadSessionUseCase).call({ ...session, page: book!.value.curPage + 1 });
    while (last < end) {
      const now = await nextFrame();
      longest = Math.max(longest, now - last);
      last = now;
    }
    return longest;
  },
};

declare global {
  /** What the measuring program reaches from outside the page. */
  var lifePage: typeof parts;
}

const tab = AppTab.open();
registerScreens(screens);
await openServices(tab);
// Nothing is to lie over the pages.
Object.assign(locate(SettingsBloc).settings, {
  streakShow: false,
  dailyGoalCongrats: false,
  yearlyGoalCongrats: false,
  readSessionResultShow: false,
});
void pushPage("main");
createRoot(document.getElementById("root")!).render(createElement(AppRoot, { tab }));
globalThis.lifePage = parts;
