import { CollectionChipsRow } from "../collections/CollectionChipsRow";
import { useCollections } from "../collections/useCollections";
import type { FormSectionProps } from "./formSections";

export function CollectionsSection({ form, viewModel }: FormSectionProps) {
  const collections = useCollections(form.collectionKeys);
  return (
    <CollectionChipsRow
      collections={collections}
      onChange={(collectionKeys) => viewModel.change({ collectionKeys })}
    />
  );
}
