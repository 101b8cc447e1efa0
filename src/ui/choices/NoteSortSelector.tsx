import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { SortSelector } from "./SortSelector";

const NAMES: Record<string, TextKey> = {
  CREATED_AT_ASC: "notes.sort.createdAtASC",
  CREATED_AT_DESC: "notes.sort.createdAtDESC",
  PAGE_ASC: "notes.sort.pageASC",
  PAGE_DESC: "notes.sort.pageDESC",
};

interface NoteSortSelectorProps {
  /** The stored names of the orders that this list offers. */
  sortKeys: readonly string[];
  /** One that is not offered counts as the first. */
  selectedKey: string;
  onChange: (sortKey: string) => unknown;
}

/** The order of a list of notes. */
export function NoteSortSelector({ sortKeys, selectedKey, onChange }: NoteSortSelectorProps) {
  return (
    <SortSelector
      title={translate("notes.selectNoteSortMethod")}
      options={sortKeys.map((key) => (NAMES[key] ? translate(NAMES[key]) : key))}
      selectedIndex={Math.max(0, sortKeys.indexOf(selectedKey))}
      onSelect={(index) => onChange(sortKeys[index]!)}
    />
  );
}
