import { askForLastingStorage } from "@/platform/lastingStorage";
import { locate } from "@/platform/locator";
import { BookRepo } from "@/storage/books/BookRepo";

/** Asks the browser never to clear the books away. Some ask the reader first, so not before there is a book. */
export async function keepBooksForGood(): Promise<void> {
  const books = locate(BookRepo);
  if ((await books.count()) > 0) {
    await askForLastingStorage();
    return;
  }
  const stop = books.changes.listen(() => {
    stop();
    void askForLastingStorage();
  });
}
