import { faSliders } from "@fortawesome/free-solid-svg-icons";
import { useRef } from "react";
import type { BookEntry } from "@/model/books/BookEntry";
import type { BookModel } from "@/model/books/BookModel";
import { translate } from "@/text/texts";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { useLeavingQuestion } from "@/ui/dialogs/useLeavingQuestion";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { saveAction } from "@/ui/page/saveAction";
import { useViewModel } from "@/ui/useViewModel";
import { BookForm } from "./BookForm";
import { BookFormViewModel } from "./BookFormViewModel";
import { openBookInputSettings } from "./BookInputSettingsPanel";
import { saveBookForm } from "./saveBookForm";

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
      result: BookEntry;
    };
    /** Takes the book with its series, as `GetBookByKeyUseCase` reads it. Closes with the stored book. */
    book_input_edit: {
      args: { book: BookEntry };
      result: BookEntry;
    };
  }
}

/** A new book for the shelf. */
export function BookAddPage({ book, isPurchase }: ScreenArgs<"book_input_new">) {
  return <BookFormPage title={translate("books.add")} book={book} bookKey={null} isPurchase={isPurchase} />;
}

/** What is known of a book on the shelf. */
export function BookEditPage({ book }: ScreenArgs<"book_input_edit">) {
  return <BookFormPage title={translate("books.edit")} book={book.value} bookKey={book.key} />;
}

interface BookFormPageProps {
  title: string;
  book: BookModel;
  bookKey: string | null;
  isPurchase?: boolean;
}

function BookFormPage({ title, book, bookKey, isPurchase }: BookFormPageProps) {
  const page = usePage<"book_input_new">();
  const [form, viewModel] = useViewModel(() => new BookFormViewModel(book, bookKey, isPurchase));
  const scroller = useRef<HTMLDivElement>(null);
  const isSaving = useRef(false);
  useLeavingQuestion(viewModel.hasChanges);

  async function save(): Promise<void> {
    if (isSaving.current) return;
    isSaving.current = true;
    await tellIfFailing(async () => {
      const saved = await saveBookForm(viewModel, scroller.current!);
      if (saved) page.close(saved);
    });
    isSaving.current = false;
  }

  return (
    <AppScaffold
      title={title}
      gap={24}
      scrollRef={scroller}
      actions={[
        { icon: faSliders, label: translate("books.input.setting.title"), onTap: openBookInputSettings },
        saveAction(save),
      ]}
    >
      <BookForm form={form} viewModel={viewModel} />
    </AppScaffold>
  );
}
