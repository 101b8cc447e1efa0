import styles from "./SectionHeading.module.css";

/** The name of a part of a page, with a line that fills the row. */
export function SectionHeading({ children }: { children: string }) {
  return <h2 className={styles.heading}>{children}</h2>;
}
