/*
 * Lists the settings of a shared note: the picture size, then one switch for each row of a table.
 * A row pairs a text name with a setting name, and the types below check both, so a mistyped one
 * doesn't compile.
 */
import type { SettingsModel } from "@/model/settings/SettingsModel";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import type { TextKeyIn } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { SwitchTileList } from "@/ui/choices/SwitchTile";
import { ImageSizeSlider } from "./ImageSizeSlider";

/**
 * Gives each boolean setting its own name and the others never, which drops out of the union. Only
 * names whose value is a boolean are left.
 */
type Switch = {
  [Name in keyof SettingsModel]: SettingsModel[Name] extends boolean ? Name : never;
}[keyof SettingsModel];

/**
 * Takes the name out of each key that ends in ".title": "showTitle.title" gives "showTitle", while
 * "showTitle.desc" gives never.
 */
type SwitchName =
  TextKeyIn<"share.setting"> extends infer K ? (K extends `${infer Name}.title` ? Name : never) : never;

const SWITCHES: [name: SwitchName, setting: Switch][] = [
  ["showTitle", "noteShareShowTitle"],
  ["showAuthor", "noteShareShowAuthor"],
  ["showPage", "noteShareShowPage"],
  ["autoScale", "noteShareAutoScale"],
  ["showLogo", "noteShareShowLogo"],
];

/** What a shared note shows beside its words. */
export function NoteShareSettings() {
  const settings = useSettings();
  return (
    <>
      <ImageSizeSlider setting="noteShareImageSize" />
      <SwitchTileList
        entries={SWITCHES.map(([name, setting]) => ({
          title: translate(`share.setting.${name}.title`),
          description: translate(`share.setting.${name}.desc`),
          value: settings[setting],
          onToggle: (isOn: boolean) => locate(SettingsBloc).setUnsaved(setting, isOn),
        }))}
      />
    </>
  );
}
