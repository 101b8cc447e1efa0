/*
 * Sums up the current filter in two chips, one for the reading statuses and one for the book
 * types. A tap on the row opens the filter sheet with that filter and hands the outcome to
 * onChange. The row keeps no state, so its texts change when the parent passes a new filter.
 */
import { faFilter } from "@fortawesome/free-solid-svg-icons";
import { bookTypeLabel } from "@/model/books/BookType";
import { readStatusLabel } from "@/model/books/ReadStatus";
import { lookupText, translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import { type BookFilter, everyBook } from "./BookFilter";
import styles from "./BookFilterRow.module.css";
import { openBookFilterSheet } from "./BookFilterSheet";

interface BookFilterRowProps {
  filter: BookFilter;
  /**
   * Also called when the sheet closes with the same choice, so the receiver has to cope with an
   * unchanged filter.
   */
  onChange: (filter: BookFilter) => void;
}

/** Tells which books are searched, and leads to another choice. */
export function BookFilterRow({ filter, onChange }: BookFilterRowProps) {
  const { statuses, bookTypes } = filter;
  const texts = [
    translate("books.filter.status.filtered", [
      filterSummaryText(statuses, everyBook.statuses, readStatusLabel),
    ]),
    translate("books.filter.bookType.filtered", [
      filterSummaryText(bookTypes, everyBook.bookTypes, bookTypeLabel),
    ]),
  ];
  return (
    <TapArea className={styles.row} onTap={() => openBookFilterSheet(filter).then(onChange)}>
      <Icon icon={faFilter} size={16} />
      {texts.map((text) => (
        <span key={text} className={styles.chip}>
          {text}
        </span>
      ))}
    </TapArea>
  );
}

function filterSummaryText<T>(chosen: readonly T[], all: readonly T[], labelOf: (value: T) => string) {
  // Comparing the lengths is enough as long as `chosen` holds values of `all` without repeats. Two
  // of the five statuses give two labels with a comma between them; all five give the one word for
  // all.
  return chosen.length === all.length ? lookupText("all") : chosen.map(labelOf).join(", ");
}
