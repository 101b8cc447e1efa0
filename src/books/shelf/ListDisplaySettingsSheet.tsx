/*
 * Opens a sheet in which the reader sets the layout and the switches of one list. The options
 * carry only the names of settings, so the same content serves different lists. It reads the
 * values through `useSettings` and passes each choice to `SettingsBloc` under the same name,
 * without keeping state of its own.
 */
import { Fragment } from "react";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { CheckSwitchRow } from "@/ui/choices/CheckSwitchRow";
import { AppDivider } from "@/ui/layout/AppDivider";
import { showSettingsSheet } from "@/ui/settings/showSettingsSheet";
import type { DisplayOptions } from "./BookListVariant";
import { LayoutSwitch } from "./LayoutSwitch";

/**
 * A list without switches shows the layout alone; each divider belongs to the switch below it, so
 * none is left over.
 */
function ListDisplaySettings({ layout, switches = [] }: DisplayOptions) {
  const settings = useSettings();
  const bloc = locate(SettingsBloc);
  return (
    <>
      <LayoutSwitch layout={settings[layout]} onSelect={(choice) => bloc.setUnsaved(layout, choice)} />
      {switches.map(({ setting, text }) => (
        <Fragment key={setting}>
          <AppDivider color="var(--line)" />
          <CheckSwitchRow
            title={translate(`${text}.title`)}
            description={translate(`${text}.desc`)}
            value={settings[setting]}
            onToggle={(isOn) => bloc.setUnsaved(setting, isOn)}
          />
        </Fragment>
      ))}
    </>
  );
}

/** How a list is shown. */
export function openListDisplaySettings(options: DisplayOptions): Promise<void> {
  return showSettingsSheet(translate(options.title), <ListDisplaySettings {...options} />);
}
