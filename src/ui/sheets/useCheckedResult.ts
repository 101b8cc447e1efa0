import { useState } from "react";
import { useOverlay } from "../navigation/useRoute";

/** Answers what is wrong with what was entered, in the reader's words, or nothing. */
export type Check<T> = (entered: T) => string | undefined;

/** Closes the sheet with what was entered once it passes the check; until then there is an error to show. */
export function useCheckedResult<T>(entered: T, check?: Check<T>): [error: string, submit: () => void] {
  const sheet = useOverlay<T>();
  const [error, setError] = useState("");
  function submit(): void {
    // Puts the keyboard away, which may cover the error.
    (document.activeElement as HTMLElement | null)?.blur();
    const found = check?.(entered) ?? "";
    setError(found);
    if (!found) sheet.close(entered);
  }
  return [error, submit];
}
