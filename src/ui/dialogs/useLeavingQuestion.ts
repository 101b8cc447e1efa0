import { useEffect } from "react";
import { useBackGuard } from "../navigation/useRoute";
import { confirmLeaving } from "./confirmLeaving";

/** Asks before what was entered on a page is lost, whether the reader goes back, or loads or closes the whole app. */
export function useLeavingQuestion(hasChanges: boolean): void {
  useBackGuard(hasChanges ? confirmLeaving : undefined);
  useEffect(() => {
    if (!hasChanges) return;
    const ask = (event: Event) => event.preventDefault();
    addEventListener("beforeunload", ask);
    return () => removeEventListener("beforeunload", ask);
  }, [hasChanges]);
}
