import { SeriesModel } from "@/model/groups/SeriesModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { AddSeriesUseCase, FindSeriesByNameUseCase } from "@/storage/groups/seriesUseCases";
import { translate } from "@/text/texts";
import { showMessageDialog, tellIfFailing } from "@/ui/dialogs/dialogs";
import { checkName } from "@/ui/fields/checkName";
import { showTextInputSheet } from "@/ui/sheets/showTextInputSheet";

/** Asks for the name of a new series and stores it. Books find their series by its name, so no two have the same. */
export async function addSeriesByName(): Promise<KeyedRecord<string, SeriesModel> | undefined> {
  const typed = await showTextInputSheet({
    title: translate("series.add.title"),
    label: translate("series.inputName"),
    check: checkName(),
  });
  if (typed === undefined) return undefined;
  const name = typed.trim();
  let added: KeyedRecord<string, SeriesModel> | undefined;
  await tellIfFailing(async () => {
    if (await locate(FindSeriesByNameUseCase).call(name)) {
      showMessageDialog(translate("series.add.error.alreadyExists"));
    } else added = await locate(AddSeriesUseCase).call(new SeriesModel(name));
  });
  return added;
}
