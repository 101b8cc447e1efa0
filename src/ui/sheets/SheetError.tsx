import styles from "./sheetContent.module.css";

/** Why a sheet does not close yet. */
export function SheetError({ children }: { children: string }) {
  return (
    <p role="alert" className={styles.error}>
      {children}
    </p>
  );
}
