import type { SettingsModel } from "@/model/settings/SettingsModel";
import { updateSettingFromScreen } from "./updateSettingFromScreen";

/** Changes one setting and stores it at once. Answers whether it is safe; if not, the reader is told. */
export function storeSetting<Name extends keyof SettingsModel>(
  name: Name,
  value: SettingsModel[Name],
): Promise<boolean> {
  return updateSettingFromScreen((settings) => {
    settings[name] = value;
  });
}
