/*
 * Builds the switches and the line limit for the lists of notes straight from the settings. There
 * is no local state: a toggle or a chip writes its setting, and the page draws itself again from
 * what useSettings returns.
 */
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import type { TextKey } from "@/text/textKeys";
import { translate, translateCount } from "@/text/texts";
import { ChipChoiceGroup } from "@/ui/choices/ChipChoiceGroup";
import { SwitchTileList } from "@/ui/choices/SwitchTile";
import { TitledSection } from "@/ui/headers/TitledSection";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import styles from "./NoteDisplayPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    note_display_setting: object;
  }
}

/**
 * Spells out to four setting names, three of them with Page, Episode or Time at the end. It keeps
 * a row from being made for a setting that isn't a switch.
 */
type Switch = `noteViewPercentWith${"Page" | "Episode" | "Time"}` | "noteViewShowDate";

/** -1 shows all lines. */
const LINES = [3, 5, 10, 15, 20, -1];

/** What the lists of notes show. */
export default function NoteDisplayPage() {
  const settings = useSettings();
  // Ties one setting to its texts, its value and its toggle, so that the switch shown and the
  // setting written can't differ.
  const row = (setting: Switch, title: TextKey, description: TextKey) => ({
    title: translate(title),
    description: translate(description),
    value: settings[setting],
    onToggle: (isOn: boolean) => locate(SettingsBloc).setUnsaved(setting, isOn),
  });
  // The name goes into the setting and both text keys: "Page" gives noteViewPercentWithPage and
  // noteSettings.view.percentWithPage.title. A new name needs all three.
  const percentRow = (name: "Page" | "Episode" | "Time") =>
    row(
      `noteViewPercentWith${name}`,
      `noteSettings.view.percentWith${name}.title`,
      `noteSettings.view.percentWith${name}.desc`,
    );
  const linesTitle = translate("noteSettings.view.maxPreviewLines.title");
  // The place of the stored limit among the chips: 10 gives 2. A number that isn't offered, such
  // as 7, gives -1, and then the last chip is selected, the one for all lines.
  const lines = LINES.indexOf(settings.noteMaxPreviewLines);
  return (
    <SettingsPage title={translate("noteSettings.view.title")} subtitle={translate("noteSettings.view.desc")}>
      <div className={styles.parts}>
        <TitledSection title={translate("noteSettings.view.percentSection")}>
          <SwitchTileList entries={[percentRow("Page"), percentRow("Episode"), percentRow("Time")]} />
        </TitledSection>
        <SwitchTileList
          entries={[
            row("noteViewShowDate", "noteSettings.view.showDate.title", "noteSettings.view.showDate.desc"),
          ]}
        />
        <TitledSection title={linesTitle} padding={16}>
          <ChipChoiceGroup
            label={linesTitle}
            options={LINES.map((count) =>
              count > 0
                ? translateCount("noteSettings.view.maxPreviewLines.lineCount", count)
                : translate("noteSettings.view.maxPreviewLines.unlimited"),
            )}
            selectedIndex={lines < 0 ? LINES.length - 1 : lines}
            onSelect={(index) => locate(SettingsBloc).setUnsaved("noteMaxPreviewLines", LINES[index]!)}
          />
        </TitledSection>
      </div>
    </SettingsPage>
  );
}
