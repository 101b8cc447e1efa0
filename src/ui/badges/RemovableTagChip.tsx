/*
 * Shows a tag with a small delete button that only reports the tap; the chip stays until its owner
 * stops rendering it.
 */
import { faXmark } from "@fortawesome/free-solid-svg-icons";
import { lookupText } from "@/text/texts";
import { IconTapButton } from "../buttons/IconTapButton";
import styles from "./TagChip.module.css";

/** A tag that a book or a search has, and can lose. */
export function RemovableTagChip({ text, onRemove }: { text: string; onRemove: () => void }) {
  // The text is isolated by bdi, so a right-to-left tag doesn't disturb its surroundings. The
  // button's label names the tag, to tell several apart.
  return (
    <span className={`${styles.chip} ${styles.removable}`}>
      <bdi>{text}</bdi>
      <IconTapButton
        icon={faXmark}
        label={`${lookupText("delete")}: ${text}`}
        size={12}
        padding={4}
        color="var(--text-soft)"
        background="var(--bg)"
        onTap={onRemove}
      />
    </span>
  );
}
