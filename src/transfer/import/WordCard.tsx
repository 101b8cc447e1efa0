import { faArrowDown } from "@fortawesome/free-solid-svg-icons";
import type { ReactNode, Ref } from "react";
import { lookupText, translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import styles from "./WordCard.module.css";

interface WordCardProps {
  /** As it stands in the file. */
  word: string;
  sourceTitle: string;
  /** What it means here; nothing until the reader has said so. */
  meaning: string | undefined;
  onTap: () => void;
  ref?: Ref<HTMLDivElement>;
}

/** Says what a word of the file means. */
export function WordCard({ word, sourceTitle, meaning, onTap, ref }: WordCardProps) {
  return (
    <CardBox ref={ref} className={`${styles.card} ${meaning ? "" : styles.open}`} radius={8} onTap={onTap}>
      <Line owner={sourceTitle}>{word}</Line>
      <Icon className={styles.arrow} icon={faArrowDown} size={12} />
      <Line owner={translate("title")}>
        {meaning ?? <em className={styles.missing}>{lookupText("select")}</em>}
      </Line>
    </CardBox>
  );
}

function Line({ children, owner }: { children: ReactNode; owner: string }) {
  return (
    <span className={styles.line}>
      <bdi>{children}</bdi>
      <span className={styles.owner}>{owner}</span>
    </span>
  );
}
