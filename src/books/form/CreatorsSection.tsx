import { useSettings } from "@/state/useSettings";
import { AuthorRepo, IllustratorRepo, NarratorRepo, TranslatorRepo } from "@/storage/names/NameRepo";
import type { FormSectionProps } from "./formSections";
import { NameRows } from "./NameRows";

/** The people who made the book. Those that the reader does not want to see here stay with the book. */
export function CreatorsSection({ form, viewModel }: FormSectionProps) {
  const { showTranslators, showIllustrators, showNarrators } = useSettings();
  const groups = [
    { field: "authors", store: AuthorRepo, isShown: true },
    { field: "translators", store: TranslatorRepo, isShown: showTranslators },
    { field: "illustrators", store: IllustratorRepo, isShown: showIllustrators },
    { field: "narrators", store: NarratorRepo, isShown: showNarrators },
  ] as const;
  return groups
    .filter(({ isShown }) => isShown)
    .map(({ field, store }) => (
      <NameRows
        key={field}
        title={`books.input.info.${field}`}
        names={form[field]}
        store={store}
        onChange={(names) => viewModel.change({ [field]: names })}
      />
    ));
}
