import { BOOK_TYPES, type BookType, bookTypeLabel } from "@/model/BookType";
import { type PageType, pageTypeLabel } from "@/model/PageType";
import { DurationParts } from "@/text/durations";
import { translate } from "@/text/texts";
import { parseDoubleLenient } from "@/text/typedNumbers";
import { DurationInput } from "@/ui/fields/DurationInput";
import { keyboards } from "@/ui/fields/keyboards";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import { SingleChoice } from "./SingleChoice";
import styles from "./typeFields.module.css";

/** How a book looks and how it is counted, as the form of a book and that of a new reading ask for it. */

interface TypeSelectorProps<T extends string> {
  selected: T;
  onSelect: (type: T) => void;
  radius?: string;
}

export function BookTypeSelector(props: TypeSelectorProps<BookType>) {
  return (
    <SingleChoice
      {...props}
      title={translate("books.type.label")}
      options={BOOK_TYPES}
      labelOf={bookTypeLabel}
    />
  );
}

/** Give it the book's type as its key: the units on offer depend on it. */
export function PageTypeSelector(props: TypeSelectorProps<PageType> & { types: readonly PageType[] }) {
  const { types, ...choice } = props;
  return (
    <SingleChoice {...choice} title={translate("page.type.title")} options={types} labelOf={pageTypeLabel} />
  );
}

interface TotalAmountFieldProps {
  pageType: PageType;
  total: number;
  /** An empty field counts as 0. */
  onChange: (total: number) => void;
}

/** The pages of the book, or its episodes. */
export function TotalAmountField({ pageType, total, onChange }: TotalAmountFieldProps) {
  return (
    <LabelledTextField
      {...keyboards.whole}
      label={translate(pageType === "EPISODE" ? "page.totalEpisode" : "page.totalPage")}
      initialText={total > 0 ? String(Math.trunc(total)) : ""}
      enterKeyHint="next"
      autoComplete="off"
      onChange={(text) => onChange(parseDoubleLenient(text) ?? 0)}
    />
  );
}

/** The length of a book that plays at its own speed, in seconds. */
export function TotalTimeField({ total, onChange }: { total: number; onChange: (total: number) => void }) {
  return (
    <div>
      <p className={styles.label}>{translate("page.totalTime")}</p>
      <DurationInput
        initial={DurationParts.ofSeconds(Math.trunc(total), "hms")}
        onChange={({ totalSeconds }) => onChange(totalSeconds)}
      />
    </div>
  );
}
