import { faPlus, faSquarePlus } from "@fortawesome/free-solid-svg-icons";
import type { CSSProperties } from "react";
import type { BooksLayout } from "@/model/settings/settingsOptions";
import { translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import styles from "./AddBookTile.module.css";
import gridStyles from "./BookGridCard.module.css";

interface AddBookTileProps {
  layout: BooksLayout;
  /** Of a card in the grid. */
  width: number;
  onTap: () => void;
}

/** Stands before the books of a list that another one can be added to. */
export function AddBookTile({ layout, width, onTap }: AddBookTileProps) {
  const label = translate("books.add");
  if (layout === "list") {
    return (
      <CardBox className={styles.row} radius={8} padding={16} shadowOpacity={0.05} onTap={onTap}>
        <Icon icon={faSquarePlus} size={24} />
        {label}
      </CardBox>
    );
  }
  return (
    <CardBox
      className={gridStyles.card}
      style={{ "--unit": `${width / 16}px` } as CSSProperties}
      radius="16px 16px 48px 16px"
      shadowOpacity={0.05}
      shadowBlur={24}
      aria-label={label}
      onTap={onTap}
    >
      {/* As high as the words of a book, so that all cards are equally high. */}
      <span className={gridStyles.words} />
      <span className={styles.plus}>
        <Icon icon={faPlus} size={50} />
      </span>
    </CardBox>
  );
}
