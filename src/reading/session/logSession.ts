import { AnalyticsService } from "@/cloud/AnalyticsService";
import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { pushPage } from "@/ui/navigation/navigator";
import { ReadSessionState } from "./ReadSessionState";

/** Records a session that was not timed, for the reading that is under way. */
export function logSession(book: KeyedRecord<string, BookModel>, from: "book" | "home"): void {
  AnalyticsService.logEvent(`read_session_save_from_${from}`);
  pushPage("read_session_save", { session: ReadSessionState.init(book, 0) });
}
