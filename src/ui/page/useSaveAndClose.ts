import { useRef } from "react";
import { usePage } from "../navigation/useRoute";

/** Closes the page once what is on it is saved. It stays open when that answers `false`, and saves one at a time. */
export function useSaveAndClose(): (save: () => unknown) => Promise<void> {
  const page = usePage();
  const isSaving = useRef(false);
  return async (save) => {
    if (isSaving.current) return;
    isSaving.current = true;
    if ((await save()) === false) isSaving.current = false;
    else page.close();
  };
}
