import { faChevronDown } from "@fortawesome/free-solid-svg-icons";
import { Icon } from "../icons/Icon";
import styles from "./PillSelect.module.css";

interface PillSelectProps {
  /** What is chosen here, for a screen reader. */
  label: string;
  options: readonly { id: number; text: string }[];
  selected: number;
  onSelect: (id: number) => void;
}

/** A long list of short choices, which the device shows in its own way. */
export function PillSelect({ label, options, selected, onSelect }: PillSelectProps) {
  return (
    <span className={styles.pill}>
      <select
        className={styles.select}
        aria-label={label}
        value={selected}
        onChange={(event) => onSelect(Number(event.target.value))}
      >
        {options.map(({ id, text }) => (
          <option key={id} value={id}>
            {text}
          </option>
        ))}
      </select>
      <Icon className={styles.chevron} icon={faChevronDown} size={10} />
    </span>
  );
}
