import { faHeart as faHeartOutline } from "@fortawesome/free-regular-svg-icons";
import { faEllipsisVertical, faHeart } from "@fortawesome/free-solid-svg-icons";
import type { CSSProperties, Ref } from "react";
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
  /** What the heart stands for, where it is no mere liking. */
  likeLabel?: string;
  likeRef?: Ref<HTMLDivElement>;
  onMenu: () => void;
}

/** Lies over the picture or colour at the top of a page, and takes the page's colours as it scrolls. */
export function NotePageHeader(props: NotePageHeaderProps) {
  const { progress, isLiked, onLike, likeLabel = translate("notes.like"), likeRef, onMenu } = props;
  const scrolled = (color: string) => `color-mix(in srgb, ${color} ${progress * 100}%, var(--on-circle))`;
  const color = scrolled("var(--text)");
  const look = { className: styles.button, backgroundOpacity: progress };
  return (
    <div className={styles.bar} style={{ "--focus-ring": `2px solid ${color}` } as CSSProperties}>
      <PopButton color={color} backgroundOpacity={progress} />
      <div
        className={styles.actions}
        style={{ gap: 8 * progress, marginInlineEnd: 24 - 8 * progress, color }}
      >
        <CardBox {...look} ref={likeRef} aria-label={likeLabel} aria-pressed={isLiked} onTap={onLike}>
          <Icon
            icon={isLiked ? faHeart : faHeartOutline}
            size={24}
            color={isLiked ? scrolled("#f44336") : undefined}
          />
        </CardBox>
        <CardBox {...look} aria-label={translate("notes.menu")} onTap={onMenu}>
          <Icon icon={faEllipsisVertical} size={24} />
        </CardBox>
      </div>
    </div>
  );
}
