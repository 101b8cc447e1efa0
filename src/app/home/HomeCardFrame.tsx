import type { ReactNode } from "react";
import { CardBox } from "@/ui/cards/CardBox";
import styles from "./HomeCardFrame.module.css";

interface HomeCardFrameProps {
  title: string;
  subtitle?: string;
  /** Stand before and after the words. */
  leading?: ReactNode;
  trailing?: ReactNode;
  /** Lies under the words, cut off at the edges of the card. */
  background?: ReactNode;
  onTap?: () => void;
  /** Stands below the words, as wide as the card. */
  children?: ReactNode;
}

/** The frame of the cards on the home page. */
export function HomeCardFrame(props: HomeCardFrameProps) {
  const { title, subtitle, leading, trailing, background, onTap, children } = props;
  return (
    <CardBox className={styles.card} onTap={onTap}>
      {background && <span className={styles.background}>{background}</span>}
      <div className={styles.head}>
        {leading}
        <div className={styles.words}>
          <p className={styles.title}>{title}</p>
          {subtitle !== undefined && <p className={styles.subtitle}>{subtitle}</p>}
        </div>
        {trailing}
      </div>
      {children}
    </CardBox>
  );
}
