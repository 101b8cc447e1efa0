import { useEffect } from "react";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { OptionRow } from "@/ui/choices/OptionRow";

interface NumberSettingProps {
  title: string;
  setting: "autoBackupDurationInHours" | "autoBackupMaxCount" | "backupRequestDurationInDays";
  values: readonly number[];
  textOf: (value: number) => string;
}

/** One of a few numbers. A stored one that is not among them gives way to the first. */
export function NumberSetting({ title, setting, values, textOf }: NumberSettingProps) {
  const selected = values.indexOf(useSettings()[setting]);
  const choose = (index: number) =>
    locate(SettingsBloc).setUnsaved(setting, values[index] as SettingsModel[typeof setting]);
  useEffect(() => {
    if (selected < 0) locate(SettingsBloc).setUnsaved(setting, values[0]!);
  }, [selected, setting, values]);
  return (
    <OptionRow
      title={title}
      options={values.map(textOf)}
      selectedIndex={Math.max(selected, 0)}
      onSelect={choose}
    />
  );
}
