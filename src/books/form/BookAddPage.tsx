import type { BookModel } from "@/model/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { translate } from "@/text/texts";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { useViewModel } from "@/ui/useViewModel";
import { BookForm } from "./BookForm";
import { BookFormViewModel } from "./BookFormViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    /** Closes with the stored book. */
    book_input_new: {
      args: {
        /** What is known of the book already, its collections and series included; see `newBookFromSettings`. */
        book: BookModel;
        /** The reader wants to note that it was bought. */
        isPurchase?: boolean;
      };
      result: KeyedRecord<string, BookModel>;
    };
  }
}

/** A new book for the shelf. */
export default function BookAddPage({ book }: ScreenArgs<"book_input_new">) {
  const [form, viewModel] = useViewModel(() => new BookFormViewModel(book, null));
  return (
    <AppScaffold title={translate("books.add")}>
      <BookForm form={form} viewModel={viewModel} />
    </AppScaffold>
  );
}
