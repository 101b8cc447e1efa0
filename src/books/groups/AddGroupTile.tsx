import { faPlus } from "@fortawesome/free-solid-svg-icons";
import type { CSSProperties } from "react";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import styles from "./GroupTile.module.css";

interface AddGroupTileProps {
  label: string;
  width: string;
  onTap: () => void;
}

/** Makes a new group; it stands among the tiles of the others and is as large. */
export function AddGroupTile({ label, width, onTap }: AddGroupTileProps) {
  return (
    <CardBox
      className={`${styles.tile} ${styles.add}`}
      style={{ "--width": width } as CSSProperties}
      radius={8}
      backgroundOpacity={0.5}
      shadowOpacity={0}
      onTap={onTap}
    >
      <Icon icon={faPlus} size={50} className={styles.plus} />
      {label}
    </CardBox>
  );
}
