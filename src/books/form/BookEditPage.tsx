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
    /** Takes the book with its series, as `GetBookByKeyUseCase` reads it. Closes with the stored book. */
    book_input_edit: {
      args: { book: KeyedRecord<string, BookModel> };
      result: KeyedRecord<string, BookModel>;
    };
  }
}

/** What is known of a book on the shelf. */
export default function BookEditPage({ book }: ScreenArgs<"book_input_edit">) {
  const [form, viewModel] = useViewModel(() => new BookFormViewModel(book.value, book.key));
  return (
    <AppScaffold title={translate("books.edit")}>
      <BookForm form={form} viewModel={viewModel} />
    </AppScaffold>
  );
}
