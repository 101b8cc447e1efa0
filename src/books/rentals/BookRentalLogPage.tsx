/*
 * Shows the rentals of one stored book and passes the edits of its list to changeStoredLog. That
 * applies them to the stored rentals, refreshes the nearest return date of the book and remembers
 * the lender of a new entry.
 */
import type { BookEntry } from "@/model/books/BookEntry";
import { BookRepo } from "@/storage/books/BookRepo";
import { translate } from "@/text/texts";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { useRecord } from "@/ui/useRecord";
import { changeStoredLog } from "../log/changeStoredLog";
import { RentalListSection } from "./RentalListSection";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_rental_log: { args: { book: BookEntry } };
  }
}

/** From whom a book on the shelf was borrowed, and when it has to go back. */
export default function BookRentalLogPage({ book: opened }: ScreenArgs<"book_rental_log">) {
  // The key stays the link to storage, while the value supplies the rentals that are drawn.
  const { key, value } = useRecord(BookRepo, opened);
  return (
    <AppScaffold title={translate("books.rentals.title")} gap={24}>
      <RentalListSection entries={value.rentals} onChange={(edit) => changeStoredLog(key, "rentals", edit)} />
    </AppScaffold>
  );
}
