import { AnalyticsService } from "@/cloud/AnalyticsService";
import type { BookEntry } from "@/model/books/BookEntry";
import { showInterstitialAdIfAllowed } from "@/ui/ads/showInterstitialAd";
import { pushPage } from "@/ui/navigation/navigator";
import { ReadSessionState } from "./ReadSessionState";

/** Records a session that was not timed, for the reading that is under way. */
export function logSession(book: BookEntry, from: "book" | "home"): void {
  AnalyticsService.logEvent(`read_session_save_from_${from}`);
  const session = ReadSessionState.init(book, 0);
  void showInterstitialAdIfAllowed(() => pushPage("read_session_save", { session }));
}
