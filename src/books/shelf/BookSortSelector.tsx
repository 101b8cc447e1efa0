import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SortSelector } from "@/ui/choices/SortSelector";
import { storeSetting } from "@/ui/settings/storeSetting";
import type { BookListVariant } from "./BookListVariant";

interface BookSortSelectorProps {
  sort: NonNullable<BookListVariant["sort"]>;
  className?: string;
}

/** The order of a list of books. A stored order that this list does not have shows as its first one. */
export function BookSortSelector({ sort: { keys, setting }, className }: BookSortSelectorProps) {
  const selected = useSettings()[setting];
  return (
    <SortSelector
      title={translate("selectSortMethod")}
      options={keys.map((key) => translate(`books.sort.${key}`))}
      selectedIndex={Math.max(keys.indexOf(selected as (typeof keys)[number]), 0)}
      onSelect={(index) => storeSetting(setting, keys[index]!)}
      className={className}
    />
  );
}
