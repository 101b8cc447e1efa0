import { Fragment } from "react";
import { updateSettingFromScreen } from "@/settings/updateSettingFromScreen";
import { locate } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { CheckSwitchRow } from "@/ui/choices/CheckSwitchRow";
import { AppDivider } from "@/ui/layout/AppDivider";
import { showAppBottomSheet } from "@/ui/sheets/openSheet";
import type { DisplayOptions } from "./BookListVariant";
import { LayoutSwitch } from "./LayoutSwitch";
import styles from "./ListDisplaySettingsSheet.module.css";

/** How a list is shown. Each change is seen at once, and stored when the sheet closes. */
function ListDisplaySettingsSheet({ layout, switches = [] }: DisplayOptions) {
  const settings = useSettings();
  const bloc = locate(SettingsBloc);
  return (
    <div className={styles.rows}>
      <LayoutSwitch layout={settings[layout]} onSelect={(choice) => bloc.set(layout, choice)} />
      {switches.map(({ setting, text }) => (
        <Fragment key={setting}>
          <AppDivider color="var(--line)" />
          <CheckSwitchRow
            title={translate(`${text}.title`)}
            description={translate(`${text}.desc`)}
            value={settings[setting]}
            onToggle={(isOn) => bloc.set(setting, isOn)}
          />
        </Fragment>
      ))}
    </div>
  );
}

export async function openListDisplaySettings(options: DisplayOptions): Promise<void> {
  await showAppBottomSheet(<ListDisplaySettingsSheet {...options} />, {
    title: translate(options.title),
    hasDivider: true,
  });
  await updateSettingFromScreen();
}
