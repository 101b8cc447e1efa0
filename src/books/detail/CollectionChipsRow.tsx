/*
 * Shows the collections of a book as chips behind a folder icon, keyed by record key, so two
 * collections may bear the same name. The chips are given no tap action.
 */
import { faFolder } from "@fortawesome/free-solid-svg-icons";
import type { CollectionModel } from "@/model/CollectionModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { TagChip } from "@/ui/badges/TagChip";
import { ChipsRow } from "./ChipsRow";

interface CollectionChipsRowProps {
  collections: readonly KeyedRecord<string, CollectionModel>[];
  isOneLine: boolean;
}

export function CollectionChipsRow({ collections, isOneLine }: CollectionChipsRowProps) {
  // Without this the folder icon would stand alone in an empty row.
  if (collections.length === 0) return null;
  return (
    <ChipsRow icon={faFolder} isOneLine={isOneLine}>
      {collections.map(({ key, value }) => (
        <TagChip key={key} text={value.name} />
      ))}
    </ChipsRow>
  );
}
