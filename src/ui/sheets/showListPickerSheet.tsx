import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode } from "react";
import { Icon } from "../icons/Icon";
import { AssetIcon } from "../pictures/AssetIcon";
import { openSheet } from "./openSheet";
import { PickerRow } from "./PickerRow";
import { SheetFrame } from "./SheetFrame";
import styles from "./showListPickerSheet.module.css";

export interface OptionSheetEntry<T> {
  /** What the call resolves with when this one is chosen. */
  value: T;
  title: string;
  subtitle?: string;
  /** A glyph, or a drawing that comes with the app. */
  icon?: IconDefinition | string;
  /** Shown in the place of icon, title and subtitle. */
  content?: ReactNode;
  /** Colour of the mark that answers a tap. */
  markColor?: string;
}

interface ListPickerOptions<T> {
  title: string;
  options: readonly OptionSheetEntry<T>[];
  /** The value that is marked as the present one. */
  selected?: T;
}

function Option({ icon, title, subtitle }: OptionSheetEntry<unknown>) {
  return (
    <div className={`${styles.option} ${icon ? "" : styles.centered}`}>
      {typeof icon === "string" && <AssetIcon path={icon} size={20} color="currentColor" />}
      {typeof icon === "object" && <Icon icon={icon} size={20} />}
      <div className={styles.words}>
        {title}
        {subtitle && <div className={styles.subtitle}>{subtitle}</div>}
      </div>
    </div>
  );
}

/** Lets the reader choose one of a few things. Resolves with its value, or with nothing when the sheet is closed. */
export function showListPickerSheet<T>({
  title,
  options,
  selected,
}: ListPickerOptions<T>): Promise<T | undefined> {
  const sheet = openSheet<T>(
    <SheetFrame title={title} hasDivider>
      {options.map((option, index) => (
        <PickerRow
          key={String(index)}
          isSelected={selected !== undefined && option.value === selected}
          markColor={option.markColor}
          onTap={() => sheet.close(option.value)}
        >
          {option.content ?? <Option {...option} />}
        </PickerRow>
      ))}
    </SheetFrame>,
  );
  return sheet.result;
}
