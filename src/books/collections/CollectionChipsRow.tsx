import { faFolder } from "@fortawesome/free-solid-svg-icons";
import type { CollectionModel } from "@/model/groups/CollectionModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { translate } from "@/text/texts";
import { ChipsRow } from "@/ui/badges/ChipsRow";
import { TagChip } from "@/ui/badges/TagChip";
import { pushPage } from "@/ui/navigation/navigator";

interface CollectionChipsRowProps {
  collections: readonly KeyedRecord<string, CollectionModel>[];
  isOneLine?: boolean;
  margin?: string;
  /**
   * Has the keys of the chosen collections, and of those that the reader began with. Answers `false` when they could not
   * be stored.
   */
  onChange: (keys: readonly string[], seen: readonly string[]) => unknown;
}

export function CollectionChipsRow({ collections, onChange, ...row }: CollectionChipsRowProps) {
  function select(): void {
    const ticked = collections.map(({ key }) => key);
    void pushPage("book_collection_select", { ticked, onSave: (chosen) => onChange(chosen, ticked) });
  }

  return (
    <ChipsRow {...row} icon={faFolder} editLabel={translate("collection.select.title")} onEdit={select}>
      {collections.map((collection) => (
        <TagChip
          key={collection.key}
          text={collection.value.name}
          onTap={() => pushPage("collection", { collection })}
        />
      ))}
    </ChipsRow>
  );
}
