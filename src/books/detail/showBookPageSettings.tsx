/*
 * Opens a sheet with two switches that decide whether collections and tags each keep to one line.
 * A switch reads its value from the settings and passes a change on to SettingsBloc at once, with
 * no confirming step.
 */
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SwitchRow } from "@/ui/choices/SwitchRow";
import { AppDivider } from "@/ui/layout/AppDivider";
import { showSettingsSheet } from "@/ui/settings/showSettingsSheet";

/** How the book pages lay out what a book belongs to. */
export function showBookPageSettings(): Promise<void> {
  return showSettingsSheet(translate("books.settings.title"), <BookPageSettings />);
}

/**
 * A component of its own because hooks work only while rendering, and the sheet is opened from a
 * menu.
 */
function BookPageSettings() {
  const settings = useSettings();
  // The name picks the texts and the setting picks the value, so the two must be passed as a
  // matching pair.
  const row = (name: "collections" | "tags", setting: "bookCollectionsOneLine" | "bookTagsOneLine") => (
    <SwitchRow
      title={translate(`books.settings.${name}OneLine.title`)}
      description={translate(`books.settings.${name}OneLine.desc`)}
      value={settings[setting]}
      onToggle={(isOn) => locate(SettingsBloc).setUnsaved(setting, isOn)}
    />
  );
  return (
    <>
      {row("collections", "bookCollectionsOneLine")}
      <AppDivider color="var(--line)" />
      {row("tags", "bookTagsOneLine")}
    </>
  );
}
