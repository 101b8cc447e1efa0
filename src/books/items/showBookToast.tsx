import type { BookEntry } from "@/model/books/BookEntry";
import { showToast } from "@/ui/messages/showSnackMessage";
import { pushPage } from "@/ui/navigation/navigator";
import { BookLine } from "./BookLine";

/** Tells in passing what became of a book. A tap opens its page. */
export function showBookToast({ key, value }: BookEntry, message: string): void {
  showToast(<BookLine book={value} message={message} />, {
    onTap: () => pushPage("book_detail", { bookKey: key }),
  });
}
