/*
 * Shows the purchase log of one stored book and sends its changes to storage. The list section
 * hands over an edit function instead of a finished list, and changeStoredLog applies it to the
 * purchases as they are stored by then.
 */
import type { BookEntry } from "@/model/books/BookEntry";
import { BookRepo } from "@/storage/books/BookRepo";
import { translate } from "@/text/texts";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { useRecord } from "@/ui/useRecord";
import { changeStoredLog } from "../log/changeStoredLog";
import { PurchaseListSection } from "./PurchaseListSection";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_purchase_log: { args: { book: BookEntry } };
  }
}

/** What was paid for a book on the shelf, each time that it was bought. */
export default function BookPurchaseLogPage({ book: opened }: ScreenArgs<"book_purchase_log">) {
  // Drawn from the record and not from `opened`, which is the book as it was when the page was
  // pushed.
  const { key, value } = useRecord(BookRepo, opened);
  return (
    <AppScaffold title={translate("books.purchases.title")} gap={24}>
      <PurchaseListSection
        entries={value.purchases}
        onChange={(edit) => changeStoredLog(key, "purchases", edit)}
      />
    </AppScaffold>
  );
}
