import { type ReactNode, useId } from "react";
import styles from "./ImportSection.module.css";

/** One step of an import, under its heading. */
export function ImportSection({ title, children }: { title: string; children: ReactNode }) {
  const id = useId();
  return (
    <section aria-labelledby={id} className={styles.section}>
      <h2 id={id} className={styles.title}>
        {title}
      </h2>
      {children}
    </section>
  );
}
