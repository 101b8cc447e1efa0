/*
 * Lets the reader put the facts on the pages of books in order. The rows are state of this page:
 * moving and resetting change only them, and saving stores them as bookInfoOrder and closes the
 * page. The book passed in serves to draw those facts faint for which it has nothing to show.
 */
import { useState } from "react";
import type { BookModel } from "@/model/books/BookModel";
import { BOOK_INFO_ROWS, type BookInfoRow } from "@/model/settings/settingsOptions";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { translate } from "@/text/texts";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";
import { Icon } from "@/ui/icons/Icon";
import { ReorderableList } from "@/ui/layout/ReorderableList";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { saveAction } from "@/ui/page/saveAction";
import { storeSetting } from "@/ui/settings/storeSetting";
import styles from "./BookInfoOrderPage.module.css";
import { bookInfoIcons, bookInfoOf, bookInfoRowLabel } from "./bookInfo";

declare module "@/ui/navigation/screens" {
  interface Screens {
    /** `book` is the one from whose page it is opened. */
    BookInfoOrderPage: { args: { book: BookModel } };
  }
}

/** Which facts the pages of books show first. */
export default function BookInfoOrderPage({ book }: ScreenArgs<"BookInfoOrderPage">) {
  const page = usePage<"BookInfoOrderPage">();
  // The setting gives only the first value; after that the rows belong to the page.
  const [rows, setRows] = useState<readonly BookInfoRow[]>(locate(SettingsBloc).settings.bookInfoOrder);

  async function save(): Promise<void> {
    // The copy makes a plain array of the readonly rows, and after a reset it keeps the shared
    // BOOK_INFO_ROWS itself from being handed over.
    const isSaved = await storeSetting("bookInfoOrder", [...rows]);
    // When the storing did not succeed, the page stays open with the order the reader made.
    if (isSaved) page.close();
  }

  async function reset(): Promise<void> {
    const answer = await showConfirmDialog({ message: translate("books.infoOrder.resetConfirm") });
    // Changes only what is shown; the default order is stored when the reader saves.
    if (answer === "ok") setRows(BOOK_INFO_ROWS);
  }

  // A move first takes the row out and then puts it in at `to`, counted in the shortened list:
  // moving the first of A, B, C from 0 to 2 gives B, C, A.
  return (
    <AppScaffold
      title={translate("books.infoOrder.title")}
      subtitle={translate("books.infoOrder.subtitle")}
      actions={[saveAction(save)]}
      gap={24}
      bottomSpace={24}
    >
      <ReorderableList
        items={rows}
        labelOf={bookInfoRowLabel}
        renderItem={(row) => (
          <span className={styles.row} data-faint={bookInfoOf(row, book, "yMd").length === 0}>
            <Icon icon={bookInfoIcons[row]} size={20} />
            {bookInfoRowLabel(row)}
          </span>
        )}
        onMove={(from, to) => setRows(rows.toSpliced(from, 1).toSpliced(to, 0, rows[from]!))}
      />
      <UnderlinedTextButton className={styles.reset} onTap={reset}>
        {translate("books.infoOrder.reset")}
      </UnderlinedTextButton>
    </AppScaffold>
  );
}
