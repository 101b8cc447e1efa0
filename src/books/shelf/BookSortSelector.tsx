import { translate } from "@/text/texts";
import { SortSelector } from "@/ui/choices/SortSelector";

interface BookSortSelectorProps {
  keys: readonly string[];
  selected: string;
  onSelect: (key: string) => void;
  className?: string;
}

/** The order of a list of books. A stored order that this list does not have shows as its first one. */
export function BookSortSelector({ keys, selected, onSelect, className }: BookSortSelectorProps) {
  return (
    <SortSelector
      title={translate("selectSortMethod")}
      options={keys.map((key) => translate(`books.sort.${key}`))}
      selectedIndex={Math.max(keys.indexOf(selected), 0)}
      onSelect={(index) => onSelect(keys[index]!)}
      className={className}
    />
  );
}
