import { faMinus, faPlus } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { AutocompleteField } from "@/ui/fields/AutocompleteField";
import styles from "./NameRows.module.css";
import { useKnownNames } from "./useKnownNames";

interface NameRowsProps {
  /** The key of its text. */
  title: TextKey;
  names: readonly string[];
  /** Where the names are kept that are offered. */
  store: Parameters<typeof useKnownNames>[0];
  onChange: (names: readonly string[]) => void;
}

/** People of one kind, each in a row that can be added and taken away. */
export function NameRows({ title, names, store, onChange }: NameRowsProps) {
  const known = useKnownNames(store);
  const [hasAdded, setHasAdded] = useState(false);
  const text = translate(title);

  function addRow(): void {
    setHasAdded(true);
    onChange([...names, ""]);
  }

  return (
    <fieldset className={styles.group} aria-label={text}>
      <div className={styles.header}>
        <span>{text}</span>
        <IconTapButton
          icon={faPlus}
          size={16}
          label={translate("books.input.addRow", [text])}
          onTap={addRow}
        />
      </div>
      {names.map((name, index) => (
        <div key={String(index)} className={styles.row}>
          <AutocompleteField
            label=""
            aria-label={`${text} ${index + 1}`}
            value={name}
            suggestions={known}
            enterKeyHint="next"
            autoCapitalize="words"
            // The row that was just added is there to be filled in.
            autoFocus={hasAdded && index === names.length - 1}
            onChange={(changed) => onChange(names.with(index, changed))}
          />
          <IconTapButton
            icon={faMinus}
            size={16}
            color="var(--text-soft)"
            label={translate("books.input.removeRow", [name || `${text} ${index + 1}`])}
            onTap={() => onChange(names.toSpliced(index, 1))}
          />
        </div>
      ))}
    </fieldset>
  );
}
