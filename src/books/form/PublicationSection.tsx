import type { PublicationDate } from "@/model/books/publicationDate";
import { PublisherRepo } from "@/storage/names/NameRepo";
import { lookupText, translate } from "@/text/texts";
import { parseWholePart } from "@/text/typedNumbers";
import { AutocompleteField } from "@/ui/fields/AutocompleteField";
import { keyboards } from "@/ui/fields/keyboards";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import type { FormSectionProps } from "./formSections";
import styles from "./PublicationSection.module.css";
import { useKnownNames } from "./useKnownNames";

const smallerParts: Record<keyof PublicationDate, Partial<PublicationDate>> = {
  year: { month: 0, day: 0 },
  month: { day: 0 },
  day: {},
};

/** Who brought the book out, and when. */
export function PublicationSection({ form, viewModel }: FormSectionProps) {
  const publishers = useKnownNames(PublisherRepo);
  const { publisher, publicationDate } = form;
  const title = translate("books.input.info.publicationDate");
  const change = (parts: Partial<PublicationDate>) =>
    viewModel.change({ publicationDate: { ...publicationDate, ...parts } });
  return (
    <>
      <AutocompleteField
        label={translate("books.input.info.publisher")}
        value={publisher}
        suggestions={publishers}
        enterKeyHint="next"
        onChange={(name) => viewModel.change({ publisher: name })}
      />
      <fieldset className={styles.date} aria-label={title}>
        <p className={styles.title}>{title}</p>
        {(["year", "month", "day"] as const).map((part) => (
          <LabelledTextField
            key={part}
            {...keyboards.digits}
            label={lookupText(part)}
            value={publicationDate[part] > 0 ? String(publicationDate[part]) : ""}
            maxLength={part === "year" ? 4 : 2}
            enterKeyHint="next"
            autoComplete="off"
            onChange={(text) => change({ [part]: parseWholePart(text) })}
            // There is no day without its month. While a part is corrected, it may be empty.
            onBlur={() => publicationDate[part] <= 0 && change(smallerParts[part])}
          />
        ))}
      </fieldset>
    </>
  );
}
