import type { Unsubscribe } from "@/platform/EventStream";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { UiEventBus } from "@/state/eventBuses";
import type { ViewModel } from "@/state/ViewModel";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { formatNumberGrouped } from "@/text/numbers";
import { translate } from "@/text/texts";

const PROGRESS = "import_progress";

interface ImportProgress {
  isSaving: boolean;
  results: readonly unknown[];
  total: number;
}

/**
 * Notes down how far an import is, for as long as it runs and the reader stays with it. Where the app ends before, the next
 * start finds the note.
 */
export function noteImportProgress(importing: ViewModel<ImportProgress>): Unsubscribe {
  const preferences = locate(PreferencesRepo);
  let noted = "";
  const note = (progress: string) => {
    if (progress === noted) return;
    noted = progress;
    const write = progress ? preferences.setString(PROGRESS, progress) : preferences.remove(PROGRESS);
    write.catch((error) => logError("The next start knows nothing of this import", error));
  };
  const follow = () => {
    const { isSaving, results, total } = importing.state;
    note(isSaving && results.length < total ? `${results.length}/${total}` : "");
  };
  follow();
  const unsubscribe = importing.subscribe(follow);
  return () => {
    unsubscribe();
    note("");
  };
}

/** Tells the reader of an import that ended with the app, or with another tab. */
export async function tellImportOutcome(): Promise<void> {
  const preferences = locate(PreferencesRepo);
  const progress = await preferences.getString(PROGRESS);
  if (!progress) return;
  const counts = progress.split("/").map((count) => formatNumberGrouped(Number(count)));
  locate(UiEventBus).send({ type: "message", text: translate("import.cutShort", counts) });
  await preferences.remove(PROGRESS);
}
