import type { CSSProperties, ReactNode } from "react";
import type { GroupEntry } from "@/storage/groups/GroupsWithBooksUseCase";
import { bookCountText } from "@/text/bookCountText";
import { CardBox } from "@/ui/cards/CardBox";
import { CheckDot } from "@/ui/icons/CheckDot";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import { CutText } from "@/ui/words/CutText";
import styles from "./GroupTile.module.css";

interface GroupTileProps {
  entry: GroupEntry;
  width: string;
  /** Stands in the top corner. */
  badge?: ReactNode;
  /** While groups are being chosen: whether this one is. */
  isSelected?: boolean;
  onTap: () => void;
}

/** A collection or a series, with its first books fanned out over the upper edge of the card. */
export function GroupTile({ entry, width, badge, isSelected, onTap }: GroupTileProps) {
  const { group, bookCount, covers } = entry;
  return (
    <CardBox
      className={styles.tile}
      style={{ "--width": width } as CSSProperties}
      radius={8}
      shadowOpacity={0.05}
      shadowBlur={24}
      aria-pressed={isSelected}
      onTap={onTap}
    >
      <span className={styles.fan}>
        {/* The first book lies on top of the others. */}
        {[1, 2, 0].map((place) => (
          <span key={place} className={styles.cover} data-place={place}>
            {place < covers.length && <BookCoverImage path={covers[place]!} width={35} radius={4} />}
          </span>
        ))}
      </span>
      <span className={styles.corner}>
        {badge}
        {isSelected !== undefined && <CheckDot size={16} isMarked={isSelected} />}
      </span>
      <CutText lines={3} className={styles.name}>
        {group.value.name}
      </CutText>
      <p className={styles.count}>{bookCountText(bookCount)}</p>
    </CardBox>
  );
}
