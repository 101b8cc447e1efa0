import { type ReactNode, useId } from "react";
import styles from "./TitledSection.module.css";

interface TitledSectionProps {
  title: string;
  children: ReactNode;
  /** Space inside the panel; rows bring their own. */
  padding?: number | string;
  /** Puts the heading into the panel, where it can be read on any ground. */
  isCard?: boolean;
}

/** A heading over a panel of rows or fields. */
export function TitledSection({ title, children, padding, isCard }: TitledSectionProps) {
  const id = useId();
  return (
    <section aria-labelledby={id} className={isCard ? styles.card : undefined}>
      <h2 id={id} className={styles.title}>
        {title}
      </h2>
      <div className={styles.panel} style={{ padding }}>
        {children}
      </div>
    </section>
  );
}
