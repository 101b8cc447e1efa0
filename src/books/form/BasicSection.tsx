/*
 * Shows the fields for title, ISBN, pages and language. Their values come from the form, and edits
 * go back to the view model as partial changes, so no text is kept here. The one thing remembered
 * is whether the title was empty at first, which decides about the focus.
 */
import { useState } from "react";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { AutocompleteField } from "@/ui/fields/AutocompleteField";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import { useFocusOnceShown } from "@/ui/fields/useFocusOnceShown";
import type { FormSectionProps } from "./formSections";
import { forgetEntry } from "./rememberEntries";
import { requiredField } from "./requiredField";
import { PagesField } from "./typeFields";

/** What every book has: a title and a length. */
export function BasicSection({ form, viewModel }: FormSectionProps) {
  const { bookLanguageList } = useSettings();
  const titleField = useFocusOnceShown();
  // Keeps the answer of the first render. Worked out anew each time, it would turn false with the
  // first letter typed and take the ref away from the field.
  const [isUntitled] = useState(form.title === "");
  // `viewModel.change` is handed to the pages field detached from its object, so it has to work
  // without being called on the view model.
  return (
    <>
      <div data-field="title">
        <LabelledTextField
          {...requiredField(form.title === "")}
          ref={isUntitled ? titleField : undefined}
          label={translate("books.input.info.title")}
          value={form.title}
          enterKeyHint="next"
          autoComplete="off"
          onChange={(title) => viewModel.change({ title })}
        />
      </div>
      <LabelledTextField
        label="ISBN"
        value={form.isbn}
        enterKeyHint="next"
        autoComplete="off"
        onChange={(isbn) => viewModel.change({ isbn })}
      />
      <PagesField form={form} saved={viewModel.saved} onChange={viewModel.change} />
      <AutocompleteField
        label={translate("books.input.info.language")}
        value={form.language}
        suggestions={bookLanguageList}
        enterKeyHint="next"
        onChange={(language) => viewModel.change({ language })}
        onDelete={(language) => forgetEntry("bookLanguageList", language)}
      />
    </>
  );
}
