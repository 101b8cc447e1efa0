import { type ReactNode, useId } from "react";
import styles from "./StepSection.module.css";

/** One step of a longer task, under its heading. */
export function StepSection({ title, children }: { title: string; children: ReactNode }) {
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
