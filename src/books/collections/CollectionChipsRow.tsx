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
  /** Has the keys of the chosen collections, and of those that the reader began with. */
  onChange: (keys: readonly string[], seen: readonly string[]) => void;
}

export function CollectionChipsRow({ collections, onChange, ...row }: CollectionChipsRowProps) {
  async function select(): Promise<void> {
    const ticked = collections.map(({ key }) => key);
    const chosen = await pushPage("book_collection_select", { ticked });
    if (chosen) onChange(chosen, ticked);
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
