/*
 * Decides when to ask for a store review, then asks and records the outcome. offerStoreReview runs
 * its checks and sends an event, while askForStoreReview shows the dialog. The two meet in the
 * preferences, where one writes the time and answer that the other reads.
 */
import { AnalyticsService } from "@/cloud/AnalyticsService";
import { operatorSettings } from "@/cloud/operatorSettings";
import { locate } from "@/platform/locator";
import { openLink } from "@/platform/openLink";
import { AppEventBus } from "@/state/eventBuses";
import { BookRepo } from "@/storage/books/BookRepo";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { translate } from "@/text/texts";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";

declare module "@/state/eventBuses" {
  interface AppEvents {
    storeReviewRequest: object;
  }
}

const REVIEWED = "app_reviewed";
/** In seconds. */
const LAST_REQUEST = "app_review_last_request_ts";
/**
 * 1,209,600 seconds, the same unit as now().
 */
const TWO_WEEKS = 14 * 24 * 60 * 60;

const now = () => Math.trunc(Date.now() / 1000);

/** After something to be glad about: asks for a few words on the app's store page, from time to time. */
export async function offerStoreReview(storePage = operatorSettings().storePage): Promise<boolean> {
  const preferences = locate(PreferencesRepo);
  if (!storePage || (await preferences.getBool(REVIEWED))) return false;
  // Without an earlier request the 0 makes the difference the whole time since 1970, far above two
  // weeks, so the check passes.
  if (now() - ((await preferences.getInt(LAST_REQUEST)) ?? 0) < TWO_WEEKS) return false;
  if ((await locate(BookRepo).count()) < 2) return false;
  locate(AppEventBus).send({ type: "storeReviewRequest" });
  return true;
}

export async function askForStoreReview(storePage = operatorSettings().storePage): Promise<void> {
  const preferences = locate(PreferencesRepo);
  // Stored before the dialog opens, so a request that is never answered still starts the two
  // weeks.
  await preferences.setInt(LAST_REQUEST, now());
  AnalyticsService.logEvent("app_review_request");
  const answer = await showConfirmDialog({
    title: translate("appReviewRequest.title"),
    message: translate("appReviewRequest.message"),
    confirmText: translate("appReviewRequest.accept"),
    dismissText: translate("appReviewRequest.reject"),
  });
  const isAccepted = answer === "ok";
  AnalyticsService.logEvent(isAccepted ? "app_review_accepted" : "app_review_rejected");
  // Started here but awaited last. A refusal stores false, which lets offerStoreReview ask again
  // after two weeks.
  const stored = preferences.setBool(REVIEWED, isAccepted);
  // Safari opens no window once a tap has waited for the disk.
  if (isAccepted) openLink(storePage);
  await stored;
}
