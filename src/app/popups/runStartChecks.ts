import { tellReplacementOutcome } from "@/backup/replacementOutcome";
import { recordError } from "@/cloud/crashReports";
import { findLeftNote } from "@/notes/editor/findLeftNote";
import { locate } from "@/platform/locator";
import { isInIPhoneTab } from "@/platform/webKit";
import { ChangeReadingsUseCase } from "@/reading/steps/ChangeReadingsUseCase";
import { offerNotifications } from "@/settings/reminders/offerNotifications";
import { BooksToReturnBloc } from "@/state/BooksToReturnBloc";
import { AppEventBus, StreakEventBus, TutorialEventBus } from "@/state/eventBuses";
import { ReminderBloc } from "@/state/ReminderBloc";
import { UserBloc } from "@/state/UserBloc";
import { offerRewind } from "@/stats/review/rewindOffer";
import { BookRepo } from "@/storage/books/BookRepo";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { findLeftTimer } from "@/timer/openReadTimer";
import { tellImportOutcome } from "@/transfer/import/importOutcome";

/** By then the home page has come to rest. */
const QUIET_TIME = 1200;
/** What the reader wants to see comes first. */
const SYNC_DELAY = 1000;

/** What an earlier run has left to do, once the main page can tell the reader of it; else the one thing he should know. */
export async function runStartChecks(): Promise<void> {
  try {
    // Before anything else looks at the books or at the reading timer: it may end that timer.
    await locate(ChangeReadingsUseCase)
      .resume()
      .finally(() => locate(BooksToReturnBloc).start());
    locate(ReminderBloc).start();
    const { user } = locate(UserBloc);
    if (user && !user.active) return locate(AppEventBus).send({ type: "accountDeletedElsewhere" });
    void refetchCovers();
    await tellReplacementOutcome();
    await tellImportOutcome();
    const { resumeSignIn } = await import("@/account/handleSignInResult");
    if (await resumeSignIn()) return;
    if (await restoreWork()) return;
    if (await offerHomeScreen()) return;
    const { offerAdultCovers } = await import("@/search/cover/offerAdultCovers");
    if (await offerAdultCovers()) return;
    if (await offerNotifications()) return;
    if (await showWishlistHint()) return;
    const { offerSignIn } = await import("@/account/signInRequest");
    if (await offerSignIn()) return;
    const { checkBackups } = await import("@/backup/auto/checkBackups");
    if (await checkBackups()) return;
    await offerRewind();
  } catch (error) {
    recordError(error);
  } finally {
    // From now on the reader reads.
    locate(StreakEventBus).send("checkCurrentStreak");
    setTimeout(() => void startSync().catch(recordError), SYNC_DELAY);
  }
}

/** It may take its time: stores are asked. */
async function refetchCovers(): Promise<void> {
  const { refetchStoreCovers } = await import("@/search/cover/refetchStoreCovers");
  await refetchStoreCovers().catch(recordError);
}

/** The engine comes only now, and follows from here on what the app tells it. */
async function startSync(): Promise<void> {
  const { SyncBloc } = await import("@/sync/SyncBloc");
  await locate(SyncBloc).start();
  const { UpdateDeviceInfoUseCase } = await import("@/sync/UpdateDeviceInfoUseCase");
  await locate(UpdateDeviceInfoUseCase).call(locate(UserBloc).uid);
}

/** Leads the reader back to what he was about when the app was closed. Answers whether there was something. */
async function restoreWork(): Promise<boolean> {
  const events = locate(AppEventBus);
  const book = await findLeftTimer();
  if (book) events.send({ type: "readTimerLeft", book });
  const note = await findLeftNote();
  if (note) events.send({ type: "noteLeft", ...note });
  return book !== null || note !== null;
}

/** A tab may lose its books; an account has them, too. */
async function offerHomeScreen(): Promise<boolean> {
  if (!isInIPhoneTab() || locate(UserBloc).isSignedIn) return false;
  const next = (await locate(PreferencesRepo).getInt("home_screen_offer_ts")) ?? 0;
  if (next > Date.now() || (await locate(BookRepo).count()) === 0) return false;
  locate(AppEventBus).send({ type: "homeScreenOffer" });
  return true;
}

async function showWishlistHint(): Promise<boolean> {
  const hints = locate(TutorialEventBus);
  const isNeeded = await locate(PreferencesRepo).getBool("tutorial_need_to_show_wishlist");
  if (isNeeded) setTimeout(() => hints.send("wishlist"), QUIET_TIME);
  return isNeeded === true;
}
