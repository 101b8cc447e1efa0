import { faHeart as faHeartOutline } from "@fortawesome/free-regular-svg-icons";
import { faEllipsisVertical, faHeart } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { PopButton } from "../buttons/PopButton";
import { CardBox } from "../cards/CardBox";
import { Icon } from "../icons/Icon";
import styles from "./NotePageHeader.module.css";

interface NotePageHeaderProps {
  /** How far the page has scrolled under it, from 0 to 1 (`useScrollProgress`). */
  progress: number;
  isLiked: boolean;
  onLike: () => void;
  onMenu: () => void;
}

/** Lies over the picture or colour at the top of a note's page, and takes the page's colours as it scrolls. */
export function NotePageHeader({ progress, isLiked, onLike, onMenu }: NotePageHeaderProps) {
  const color = `color-mix(in srgb, var(--text) ${progress * 100}%, var(--on-primary))`;
  const look = { className: styles.button!, backgroundOpacity: progress };
  return (
    <div className={styles.bar}>
      <PopButton color={color} backgroundOpacity={progress} />
      <div
        className={styles.actions}
        style={{ gap: 8 * progress, marginInlineEnd: 24 - 8 * progress, color }}
      >
        <CardBox {...look} aria-label={translate("notes.like")} aria-pressed={isLiked} onTap={onLike}>
          <Icon icon={isLiked ? faHeart : faHeartOutline} size={24} color={isLiked ? "#f44336" : undefined} />
        </CardBox>
        <CardBox {...look} aria-label={translate("notes.menu")} onTap={onMenu}>
          <Icon icon={faEllipsisVertical} size={24} />
        </CardBox>
      </div>
    </div>
  );
}
