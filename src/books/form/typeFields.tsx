import { BOOK_TYPES, bookTypeLabel } from "@/model/books/BookType";
import { pageTypeLabel, pageTypesForBookType } from "@/model/books/PageType";
import { useSettings } from "@/state/useSettings";
import { DurationParts } from "@/text/durations";
import { translate } from "@/text/texts";
import { parseDoubleLenient } from "@/text/typedNumbers";
import { DurationInput } from "@/ui/fields/DurationInput";
import { keyboards } from "@/ui/fields/keyboards";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import { type BookLengthForm, withBookType } from "./BookLengthForm";
import { lengthError } from "./bookFormError";
import { requiredField } from "./requiredField";
import { SingleChoice } from "./SingleChoice";
import styles from "./typeFields.module.css";

/** The form of a book and that of a new reading ask for a length in the same way. */
interface LengthFieldProps {
  form: BookLengthForm;
  onChange: (changes: Partial<BookLengthForm>) => void;
}

/** What kind of book it is, and what the reader counts it in. */
export function TypeFields({ form, onChange }: LengthFieldProps) {
  const settings = useSettings();
  const { bookType, pageType, time } = form;
  const isTime = pageType === "TIME";
  return (
    <div className={styles.types}>
      <SingleChoice
        title={translate("books.type.label")}
        options={BOOK_TYPES}
        labelOf={bookTypeLabel}
        selected={bookType}
        onSelect={(type) => onChange(withBookType(form, type, settings))}
        radius="8px 8px 0 0"
      />
      <SingleChoice
        // The units on offer depend on it.
        key={bookType}
        title={translate("page.type.title")}
        options={pageTypesForBookType(bookType)}
        labelOf={pageTypeLabel}
        selected={pageType}
        onSelect={(type) => onChange({ pageType: type })}
        radius={isTime ? "0" : "0 0 8px 8px"}
      />
      {isTime && (
        <div data-field="time">
          <p className={styles.label}>{translate("page.totalTime")}</p>
          <DurationInput
            initial={DurationParts.ofSeconds(Math.trunc(time), "hms")}
            onChange={({ totalSeconds }) => onChange({ time: totalSeconds })}
          />
        </div>
      )}
    </div>
  );
}

interface PagesFieldProps extends LengthFieldProps {
  /** The length of a book that is on the shelf already. */
  saved: BookLengthForm | undefined;
}

/** The pages of the book, or its episodes. */
export function PagesField({ form, saved, onChange }: PagesFieldProps) {
  const { pageType, pages } = form;
  const isRequired = lengthError({ ...form, pages: 0 }, saved)?.field === "pages";
  return (
    <div data-field="pages">
      <LabelledTextField
        {...keyboards.whole}
        {...(isRequired && requiredField(pages <= 0))}
        label={translate(pageType === "EPISODE" ? "page.totalEpisode" : "page.totalPage")}
        initialText={pages > 0 ? String(Math.trunc(pages)) : ""}
        enterKeyHint="next"
        autoComplete="off"
        onChange={(text) => onChange({ pages: parseDoubleLenient(text) ?? 0 })}
      />
    </div>
  );
}
