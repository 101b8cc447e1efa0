/*
 * Gathers counts, settings and the sign-in state from the located services, then hands them to the
 * analytics one by one under their names. All values are read before the first is sent, so a read
 * that fails leaves none of them set.
 */
import { AnalyticsService } from "@/cloud/AnalyticsService";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { UserBloc } from "@/state/UserBloc";
import { BookRepo } from "@/storage/books/BookRepo";
import { TagRepo } from "@/storage/names/NameRepo";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { equals } from "@/storage/RecordFilter";

/** Tells in numbers how the app is used. */
export async function setAnalyticsUserProperties(): Promise<void> {
  const { font, size } = locate(SettingsBloc).settings.noteFont;
  const books = locate(BookRepo);
  const notes = locate(NoteRepo);
  // `use_pass` tells only whether lock numbers are stored, never the numbers themselves.
  const properties = {
    is_logged_in: locate(UserBloc).isSignedIn,
    font_and_size: `${font}_${size}`,
    books_count: await books.count(),
    done_books_count: await books.count(equals("status_list", "DONE", { anyInList: true })),
    notes_count: await notes.count(),
    liked_notes_count: await notes.count(equals("like", true)),
    tags_count: await locate(TagRepo).count(),
    use_pass: Boolean(await locate(PreferencesRepo).getString("lock_numbers")),
  };
  for (const [name, value] of Object.entries(properties)) {
    // Each value goes out as text: `true` becomes "true" and 12 becomes "12".
    AnalyticsService.setUserProperty(name, String(value));
  }
}
