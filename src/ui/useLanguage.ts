import { useSyncExternalStore } from "react";
import { engineOfTexts } from "@/text/texts";

function subscribe(watcher: () => void): () => void {
  engineOfTexts.on("languageChanged", watcher);
  return () => engineOfTexts.off("languageChanged", watcher);
}

/** The language of the texts. The component is drawn again when it changes. */
export function useLanguage(): string {
  return useSyncExternalStore(subscribe, () => engineOfTexts.language);
}
