import { faTrash } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { TapArea } from "../buttons/TapArea";
import { CardBox } from "../cards/CardBox";
import { Icon } from "../icons/Icon";
import { CoverImageView } from "./CoverImageView";
import styles from "./NoteImageThumb.module.css";

interface NoteImageThumbProps {
  path: string;
  onOpen: () => void;
  onDelete: () => void;
}

/** A picture of the note that is being written. */
export function NoteImageThumb({ path, onOpen, onDelete }: NoteImageThumbProps) {
  return (
    <span className={styles.thumb}>
      <TapArea className={styles.picture} aria-label={translate("notes.images.open")} onTap={onOpen}>
        <CoverImageView path={path} width={70} height={50} radius={8} />
      </TapArea>
      <CardBox
        className={styles.delete}
        background="var(--ground)"
        backgroundOpacity={0.5}
        aria-label={translate("notes.images.delete")}
        onTap={onDelete}
      >
        <Icon icon={faTrash} size={10} />
      </CardBox>
    </span>
  );
}
