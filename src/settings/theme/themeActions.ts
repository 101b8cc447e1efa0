import { CustomThemeColorsModel, type ThemeModel } from "@/model/settings/ThemeModel";
import { logError } from "@/platform/log";
import { pickFile } from "@/platform/pickFile";
import { CheckLock } from "@/state/CheckLock";
import { translate } from "@/text/texts";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import { handOverFile } from "@/ui/dialogs/handOverFile";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";
import { updateSettingFromScreen } from "@/ui/settings/updateSettingFromScreen";
import { showTypedNumberDeleteConfirmDialog } from "@/ui/sheets/showTypedNumberDeleteConfirmDialog";
import { addCustomTheme, deleteCustomTheme } from "./customThemes";
import { makeThemeFile, readThemeFile } from "./themeFile";

export async function exportTheme(theme: ThemeModel): Promise<void> {
  await handOverFile({ file: makeThemeFile(CustomThemeColorsModel.fromTheme(theme)) });
}

/** Takes a theme over that somebody has exported. */
export async function importThemeFile(): Promise<void> {
  const file = await CheckLock.instance.suspendWhile(pickFile);
  if (!file) return;
  try {
    const colors = await readThemeFile(file);
    const isStored = await updateSettingFromScreen((settings) => addCustomTheme(settings, colors));
    if (isStored) showSnackMessage(translate("themeSettings.color.add.import.success.message"));
  } catch (error) {
    logError("The file holds no theme", error);
    showMessageDialog(translate("themeSettings.color.add.import.error.message"), {
      title: translate("themeSettings.color.add.import.error.title"),
    });
  }
}

export async function deleteTheme(theme: ThemeModel): Promise<void> {
  const isAllowed = await showTypedNumberDeleteConfirmDialog({
    title: translate("themeSettings.color.delete.title"),
    message: translate("themeSettings.color.delete.message"),
  });
  if (isAllowed) await updateSettingFromScreen((settings) => deleteCustomTheme(settings, theme));
}
