import { addNoteFromPage } from "@/notes/addNote";
import { askForPermission } from "@/settings/reminders/offerNotifications";
import { askForStoreReview, offerStoreReview } from "@/settings/review/storeReview";
import type { AppEvent, AppEvents } from "@/state/eventBuses";
import { restoreReadTimer } from "@/timer/openReadTimer";
import { pushPage } from "@/ui/navigation/navigator";
import { routeStack } from "@/ui/navigation/RouteStack";
import { celebrateStreak } from "./celebrateStreak";

const autoBackup = () => import("@/backup/auto/runAutoBackup");
const accountPopups = () => import("@/account/accountPopups");
const goalsReached = () => import("@/stats/goals/showGoalReached");

/** What shows each kind of popup. Each resolves when the next popup may come. */
const handlers: { [Kind in keyof AppEvents]: (event: AppEvents[Kind]) => Promise<void> } = {
  readSessionSaved: async ({ result }) => {
    await settle();
    await pushPage("read_session_result", { result });
  },
  bookDone: async ({ book }) => {
    await settle();
    const { showBookDone } = await import("@/reading/steps/showBookDone");
    if (await showBookDone(book.value)) await offerStoreReview();
  },
  streakChanged: async (change) => {
    await settle();
    await celebrateStreak(change);
  },
  dailyGoalReached: async ({ progress }) => {
    await settle();
    await (await goalsReached()).showDailyGoalReached(progress);
  },
  yearlyGoalReached: async ({ ratio, reads }) => {
    await settle();
    await (await goalsReached()).showYearlyGoalReached(ratio, reads);
  },
  rewindOffer: async ({ year }) => {
    await settle();
    const { showRewindOffer } = await import("@/stats/review/rewindOffer");
    await showRewindOffer(year);
  },
  autoBackupDisabled: async () => (await autoBackup()).disableAutoBackup(),
  autoBackupDue: async () => {
    // It may take its time, and the next popup need not wait for it.
    void (await autoBackup()).runAutoBackup();
  },
  backupReminder: async ({ days }) => {
    await wait(1200);
    const { showBackupReminder } = await import("@/backup/reminder/showBackupReminder");
    await showBackupReminder(days);
  },
  notificationPermission: async () => {
    await wait(1200);
    await askForPermission();
  },
  storeReviewRequest: async () => {
    await wait(500);
    await askForStoreReview();
  },
  dbVersionChanged: async () => (await accountPopups()).offerNewData(),
  accountDeletedElsewhere: async () => (await accountPopups()).followDeletion(),
  signInRequest: async () => {
    const { showSignInRequest } = await import("@/account/signInRequest");
    await showSignInRequest();
  },
  readTimerLeft: async ({ book }) => {
    await wait(1200);
    restoreReadTimer(book);
  },
  coversToRefetch: async ({ books }) => {
    const { showCoverRefetch } = await import("@/search/cover/refetchStoreCovers");
    await showCoverRefetch(books);
  },
  adultCoversToRefetch: async ({ books }) => {
    await settle();
    const { askOnceToRefetchCovers } = await import("@/search/cover/offerAdultCovers");
    await askOnceToRefetchCovers(books);
  },
  homeScreenOffer: async () => {
    await wait(1200);
    // The reader is busy already: the next start asks again.
    if (routeStack.openRoutes.length === 1) await pushPage("home_screen");
  },
  noteLeft: async (note) => {
    await wait(1500);
    const { book, draft, photographed } = note;
    if (photographed && !draft) void addNoteFromPage(book, photographed);
    else void pushPage("note_edit", note);
  },
};

const wait = (milliseconds: number) => new Promise((resolve) => setTimeout(resolve, milliseconds));

/** The page that asked for the popup is still leaving. */
const settle = () => wait(200);

export async function showPopup(event: AppEvent): Promise<void> {
  const show = handlers[event.type] as (event: AppEvent) => Promise<void>;
  await show(event);
}
