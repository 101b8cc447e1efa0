import type { BookModel } from "@/model/BookModel";
import { logError } from "@/platform/log";
import type { BookEventStreamSwitch } from "@/storage/books/BookEventStreamSwitch";
import type { BookRepo } from "@/storage/books/BookRepo";
import type { RepoChangeEvent } from "@/storage/Repo";

export type BookChange = RepoChangeEvent<string, BookModel>;

/**
 * Hands on the changes of books, each once the one before it is handled, and none while `bookEvents` says to pause.
 * Gives what ends it; that waits for the changes which are still being handled.
 */
export function followBooks(
  books: BookRepo,
  handle: (change: BookChange) => Promise<void>,
  bookEvents?: BookEventStreamSwitch,
): () => Promise<void> {
  let handled = Promise.resolve();
  const onChange = (change: BookChange) => {
    handled = handled
      .then(() => handle(change))
      .catch((error) => logError("A change of a book could not be followed", error));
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
