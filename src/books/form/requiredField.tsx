import { translate } from "@/text/texts";
import styles from "./BookForm.module.css";

/** For a field without which a book can't be saved: it says so itself, as long as it is empty. */
export function requiredField(isEmpty: boolean) {
  const sign = <small className={styles.required}>{translate("books.input.required")}</small>;
  return { "aria-required": true, suffix: isEmpty && sign };
}
