import { translate } from "@/text/texts";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import type { FormSectionProps } from "./formSections";

/** What every book has: a title and a length. */
export function BasicSection({ form, viewModel }: FormSectionProps) {
  return (
    <LabelledTextField
      label={translate("books.input.info.title")}
      value={form.title}
      enterKeyHint="next"
      onChange={(title) => viewModel.change({ title })}
    />
  );
}
