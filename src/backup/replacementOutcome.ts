import { locate } from "@/platform/locator";
import { UiEventBus } from "@/state/eventBuses";
import { finishReplacement } from "@/storage/copies/finishReplacement";
import { dropUndoneRestore } from "@/storage/copies/replaceLiveDatabase";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { translate } from "@/text/texts";

const OUTCOME = "cut_short_replacement";

/** Ends a restore or merge that was cut short, before anything looks at the books. */
export async function endReplacement(): Promise<void> {
  const outcome = await finishReplacement();
  await dropUndoneRestore();
  if (outcome) await locate(PreferencesRepo).setString(OUTCOME, outcome);
}

/** Tells the reader which of his books he sees now. */
export async function tellReplacementOutcome(): Promise<void> {
  const preferences = locate(PreferencesRepo);
  const outcome = await preferences.getString(OUTCOME);
  if (!outcome) return;
  const text = outcome === "finished" ? "backup.cutShort.finished" : "backup.cutShort.undone";
  locate(UiEventBus).send({ type: "message", text: translate(text) });
  await preferences.remove(OUTCOME);
}
