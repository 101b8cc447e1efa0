import { faCircleXmark } from "@fortawesome/free-regular-svg-icons";
import { translate } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import { TapArea } from "../buttons/TapArea";
import styles from "./SuggestionListPanel.module.css";

interface SuggestionListPanelProps {
  id?: string;
  /** What they are suggested for, for a screen reader. */
  label?: string;
  texts: string[];
  onSelect: (text: string) => void;
  /** Lets the reader take single texts out of the list. */
  onDelete?: (text: string) => void;
}

/** Texts to choose from, under the field that they are for. The field keeps the keyboard. */
export function SuggestionListPanel({ id, label, texts, onSelect, onDelete }: SuggestionListPanelProps) {
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: it only keeps the focus where it is
    <div className={styles.panel} onMouseDown={(event) => event.preventDefault()}>
      <div id={id} role="listbox" aria-label={label} className={styles.list}>
        {texts.map((text) => (
          <div key={text} className={styles.entry}>
            <TapArea role="option" aria-selected={false} className={styles.text} onTap={() => onSelect(text)}>
              <bdi>{text}</bdi>
            </TapArea>
            {onDelete && (
              <IconTapButton
                icon={faCircleXmark}
                size={16}
                label={translate("suggestions.delete", { text })}
                onTap={() => onDelete(text)}
              />
            )}
          </div>
        ))}
      </div>
    </div>
  );
}
