import { BOOK_TYPES, type BookType, bookTypeLabel } from "@/model/BookType";
import { type PageType, pageTypeLabel } from "@/model/PageType";
import { useSettings } from "@/state/useSettings";
import { DurationParts } from "@/text/durations";
import { translate } from "@/text/texts";
import { parseDoubleLenient } from "@/text/typedNumbers";
import { ChipChoiceGroup } from "@/ui/choices/ChipChoiceGroup";
import { SpinnerChoiceField } from "@/ui/choices/SpinnerChoiceField";
import { DurationInput } from "@/ui/fields/DurationInput";
import { keyboards } from "@/ui/fields/keyboards";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import styles from "./typeFields.module.css";

/** How a book looks and how it is counted, as the form of a book and that of a new reading ask for it. */

interface TypeSelectorProps<T extends string> {
  selected: T;
  onSelect: (type: T) => void;
  /** Of the drop-down; the corners of neighbours that belong together are square. */
  radius?: string;
}

export function BookTypeSelector(props: TypeSelectorProps<BookType>) {
  return (
    <TypeSelector {...props} types={BOOK_TYPES} title={translate("books.type.label")} label={bookTypeLabel} />
  );
}

/** Give it the book's type as its key: the units on offer depend on it. */
export function PageTypeSelector(props: TypeSelectorProps<PageType> & { types: readonly PageType[] }) {
  return <TypeSelector {...props} title={translate("page.type.title")} label={pageTypeLabel} />;
}

interface SelectorProps<T extends string> extends TypeSelectorProps<T> {
  title: string;
  types: readonly T[];
  label: (type: T) => string;
}

function TypeSelector<T extends string>(props: SelectorProps<T>) {
  const { title, types, label, selected, onSelect, radius } = props;
  const choice = {
    options: types.map(label),
    selectedIndex: types.indexOf(selected),
    onSelect: (index: number) => onSelect(types[index]!),
  };
  if (useSettings().singleSelectUiStyle === "spinner") {
    return <SpinnerChoiceField title={title} radius={radius} {...choice} />;
  }
  return (
    <div>
      <p className={styles.label}>{title}</p>
      <ChipChoiceGroup label={title} {...choice} />
    </div>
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
