import type { BookEntry } from "@/model/books/BookEntry";
import { pushPage } from "@/ui/navigation/navigator";

/** Lets the reader write a note on a book. */
export function addNote(book: BookEntry): void {
  void pushPage("note_edit", { book });
}
