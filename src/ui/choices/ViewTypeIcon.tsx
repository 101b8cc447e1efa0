import { faList, faTableCellsLarge } from "@fortawesome/free-solid-svg-icons";
import type { BooksLayout } from "@/model/settings/settingsOptions";
import { translate } from "@/text/texts";
import { Icon } from "../icons/Icon";

/** The sign of a layout of book lists, for a `SegmentedToggle`. */
export function ViewTypeIcon({ type }: { type: BooksLayout }) {
  return (
    <span role="img" aria-label={translate(`books.layout.${type}`)}>
      <Icon icon={type === "list" ? faList : faTableCellsLarge} size={24} />
    </span>
  );
}
