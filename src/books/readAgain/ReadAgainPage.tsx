/*
 * Asks for the start date and the length of another reading, begins it and closes. The view model
 * holds the form, and the fields send their changes to it through one function. The page draws
 * that state and decides what saving leads to: a message if something is missing, otherwise the
 * stored reading.
 */
import type { BookEntry } from "@/model/books/BookEntry";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { showLoadingWhile, showMessageDialog } from "@/ui/dialogs/dialogs";
import { DateField } from "@/ui/fields/DateField";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { saveAction } from "@/ui/page/saveAction";
import { useViewModel } from "@/ui/useViewModel";
import { PagesField, TypeFields } from "../form/typeFields";
import styles from "./ReadAgainPage.module.css";
import { ReadAgainViewModel } from "./ReadAgainViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    /** Closes with true once the new reading has begun. */
    read_again: { args: { book: BookEntry }; result: true };
  }
}

/** Begins another reading of a book that was read before. */
export default function ReadAgainPage({ book }: ScreenArgs<"read_again">) {
  const page = usePage<"read_again">();
  const { dateFormat } = useSettings();
  const [state, viewModel] = useViewModel(() => new ReadAgainViewModel(book));
  // Can be taken off the view model because it is an arrow function and keeps its `this`.
  const { change } = viewModel;

  async function save(): Promise<void> {
    // A getter, so the form is checked as it stands at the moment of the tap.
    const { errorKey } = viewModel;
    // An incomplete form never reaches save(). The page closes only on a truthy answer of
    // showLoadingWhile; otherwise it stays open with what was entered.
    if (errorKey) showMessageDialog(translate(errorKey));
    else if (await showLoadingWhile(() => viewModel.save())) page.close(true);
  }

  return (
    <AppScaffold
      title={translate("books.readOneMoreTime")}
      subtitle={<bdi>{book.value.title}</bdi>}
      actions={[saveAction(save)]}
    >
      <div className={styles.fields}>
        <DateField
          label={translate("books.readStart.dateLabel")}
          value={state.startDate}
          pattern={dateFormat}
          onChange={(date) => date && change({ startDate: date })}
        />
        <PagesField form={state} saved={viewModel.saved} onChange={change} />
      </div>
      <h2 className={styles.heading}>{translate("books.inputNew.section.typeInfo")}</h2>
      <TypeFields form={state} onChange={change} />
    </AppScaffold>
  );
}
