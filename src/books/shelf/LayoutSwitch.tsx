/*
 * Shows a labelled toggle with one icon for each layout and hands the picked layout to the caller,
 * which holds the current one.
 */
import type { BooksLayout } from "@/model/settings/settingsOptions";
import { translate } from "@/text/texts";
import { SegmentedToggle } from "@/ui/choices/SegmentedToggle";
import { ViewTypeIcon } from "@/ui/choices/ViewTypeIcon";
import styles from "./LayoutSwitch.module.css";

/**
 * Position ties icons to layouts: "list" is selected as index 1, and a tap on index 0 comes back
 * as "grid".
 */
const LAYOUTS: readonly BooksLayout[] = ["grid", "list"];

interface LayoutSwitchProps {
  layout: BooksLayout;
  onSelect: (layout: BooksLayout) => void;
}

export function LayoutSwitch({ layout, onSelect }: LayoutSwitchProps) {
  return (
    <div className={styles.row}>
      <p className={styles.label}>{translate("layout")}</p>
      <SegmentedToggle
        label={translate("layout")}
        options={LAYOUTS.map((type) => <ViewTypeIcon key={type} type={type} />)}
        selectedIndex={LAYOUTS.indexOf(layout)}
        onSelect={(index) => onSelect(LAYOUTS[index]!)}
      />
    </div>
  );
}
