import type { SettingsModel } from "@/model/settings/SettingsModel";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { SettingsBloc } from "@/state/SettingsBloc";
import { translate } from "@/text/texts";
import { showMessageDialog } from "../dialogs/dialogs";

/**
 * Stores what the reader has changed in the shared record; with `edit` one more change first. Answers whether it is
 * safe. If not the reader is told, and the next change stores all of it.
 */
export async function updateSettingFromScreen(edit?: (settings: SettingsModel) => void): Promise<boolean> {
  const bloc = locate(SettingsBloc);
  if (edit) bloc.change(edit);
  try {
    await bloc.update();
    return true;
  } catch (error) {
    logError("The settings can't be stored", error);
    showMessageDialog(translate("settings.notStored"));
    return false;
  }
}
