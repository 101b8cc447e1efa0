/*
 * Opens a sheet with two groups of chips, statuses and book types, and answers with the filter
 * chosen there. Section keeps its own selection for display and reports every change, which
 * openBookFilterSheet collects in local variables. Once the sheet has closed, these become a new
 * filter; the one passed in isn't modified.
 */
import { faBookBookmark, faBookOpen, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { useId, useState } from "react";
import { bookTypeLabel } from "@/model/books/BookType";
import { readStatusLabel } from "@/model/books/ReadStatus";
import { lookupText, translate } from "@/text/texts";
import { ChoiceChipsWithAll } from "@/ui/choices/ChoiceChipsWithAll";
import { Icon } from "@/ui/icons/Icon";
import { showAppBottomSheet } from "@/ui/sheets/openSheet";
import { type BookFilter, everyBook } from "./BookFilter";
import styles from "./BookFilterSheet.module.css";

interface SectionProps<T extends string> {
  icon: IconDefinition;
  title: string;
  values: readonly T[];
  labelOf: (value: T) => string;
  chosen: readonly T[];
  /** Has what is chosen, in the order of the values. */
  onChange: (chosen: T[]) => void;
}

function Section<T extends string>({ icon, title, values, labelOf, onChange, ...props }: SectionProps<T>) {
  // Links the section to its heading for screen readers. Both sections are on the sheet together,
  // so their ids must differ.
  const id = useId();
  // The prop serves as the first value only. The variables that collect the choice aren't React
  // state and cause no render, so without this state the chips would not follow the taps.
  const [chosen, setChosen] = useState(props.chosen);
  return (
    <section aria-labelledby={id}>
      <h2 id={id} className={styles.title}>
        <Icon icon={icon} size={16} />
        {title}
      </h2>
      <div className={styles.panel}>
        <ChoiceChipsWithAll
          label={title}
          options={values.map(labelOf)}
          selectedIndexes={values.flatMap((value, index) => (chosen.includes(value) ? [index] : []))}
          onChange={(indexes) => {
            // The chips know positions, not values. Their options are made from `values` one for
            // one, so the indexes 0 and 2 of the statuses stand for NOT_STARTED and DONE, and no
            // index points beyond the end.
            const next = indexes.map((index) => values[index]!);
            setChosen(next);
            onChange(next);
          }}
        />
      </div>
    </section>
  );
}

/** Lets the reader choose which books to search. Choosing nothing leaves nothing out. */
export async function openBookFilterSheet(filter: BookFilter): Promise<BookFilter> {
  // Starts from the current filter, so a group that the reader doesn't touch comes back as it was.
  let { statuses, bookTypes } = filter;
  // Nothing is read from the sheet's own result: however it is closed, the last choice counts.
  await showAppBottomSheet(
    <div className={styles.sections}>
      <Section
        icon={faBookOpen}
        title={translate("books.filter.status.title")}
        values={everyBook.statuses}
        labelOf={readStatusLabel}
        chosen={statuses}
        onChange={(chosen) => {
          statuses = chosen;
        }}
      />
      <Section
        icon={faBookBookmark}
        title={translate("books.filter.bookType.title")}
        values={everyBook.bookTypes}
        labelOf={bookTypeLabel}
        chosen={bookTypes}
        onChange={(chosen) => {
          bookTypes = chosen;
        }}
      />
    </div>,
    { title: lookupText("filterSettings") },
  );
  // An empty group would read as a search that can find nothing, so it is replaced by the full
  // list, which the filter row then sums up as all.
  return {
    statuses: statuses.length > 0 ? statuses : everyBook.statuses,
    bookTypes: bookTypes.length > 0 ? bookTypes : everyBook.bookTypes,
  };
}
