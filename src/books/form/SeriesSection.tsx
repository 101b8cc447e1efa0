import { SeriesRepo } from "@/storage/groups/SeriesRepo";
import { formatNumberCompact } from "@/text/numbers";
import { lookupText, translate } from "@/text/texts";
import { parseDoubleLenient } from "@/text/typedNumbers";
import { AutocompleteField } from "@/ui/fields/AutocompleteField";
import { keyboards } from "@/ui/fields/keyboards";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import type { FormSectionProps } from "./formSections";
import { SingleChoice } from "./SingleChoice";
import { useKnownNames } from "./useKnownNames";

/** The series that the book belongs to, and its place there. */
export function SeriesSection({ form, viewModel }: FormSectionProps) {
  const { isSeries, seriesName, seriesNumber } = form;
  const names = useKnownNames(SeriesRepo);
  return (
    <SingleChoice
      title={translate("books.input.info.isThisAPartOfASeries")}
      options={[true, false]}
      labelOf={(isPart) => lookupText(isPart ? "yes" : "no")}
      selected={isSeries}
      onSelect={(isPart) =>
        viewModel.change(isPart ? { isSeries: true } : { isSeries: false, seriesName: "", seriesNumber: 0 })
      }
    >
      {isSeries && (
        <>
          <div data-field="seriesName">
            <AutocompleteField
              label={translate("series.name")}
              value={seriesName}
              suggestions={names}
              enterKeyHint="next"
              onChange={(name) => viewModel.change({ seriesName: name })}
            />
          </div>
          <div data-field="seriesNumber">
            <LabelledTextField
              {...keyboards.decimal}
              label={translate("series.number")}
              initialText={seriesNumber < 0 ? "" : formatNumberCompact(seriesNumber)}
              enterKeyHint="next"
              autoComplete="off"
              onChange={(text) => viewModel.change({ seriesNumber: parseDoubleLenient(text) ?? -1 })}
            />
          </div>
        </>
      )}
    </SingleChoice>
  );
}
