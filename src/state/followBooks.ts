import type { BookModel } from "@/model/books/BookModel";
import { logError } from "@/platform/log";
import type { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import type { BookRepo } from "@/storage/books/BookRepo";
import type { RepoChangeEvent } from "@/storage/Repo";

export type BookChange = RepoChangeEvent<string, BookModel>;

/**
 * Hands on the changes of books, and none while `bookEvents` says to pause. Those that come while others are being
 * handled wait, and are then handed on together. Gives what ends it; that waits for the changes which are still being
 * handled.
 */
export function followBooks(
  books: BookRepo,
  handle: (changes: readonly BookChange[]) => Promise<void>,
  bookEvents?: BookEventStreamSwitch,
): () => Promise<void> {
  const waiting: BookChange[] = [];
  let handled = Promise.resolve();
  const handleWaiting = async () => {
    if (waiting.length > 0) await handle(waiting.splice(0));
  };
  const onChange = (change: BookChange) => {
    waiting.push(change);
    handled = handled
      .then(handleWaiting)
      .catch((error) => logError("A change of books could not be followed", error));
  };
  let stop = books.changes.listen(onChange);
  const stopSwitch = bookEvents?.listen((command) => {
    stop();
    if (command === "listenBookEventStream") stop = books.changes.listen(onChange);
  });
  return () => {
    stop();
    stopSwitch?.();
    return handled;
  };
}
