import { updateSettingFromScreen } from "@/settings/updateSettingFromScreen";
import { locate } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { SwitchRow } from "@/ui/choices/SwitchRow";
import { AppDivider } from "@/ui/layout/AppDivider";
import { showAppBottomSheet } from "@/ui/sheets/openSheet";
import sheet from "@/ui/sheets/sheetContent.module.css";

/** How the book pages lay out what a book belongs to. It shows at once, and is stored when the sheet closes. */
export async function showBookPageSettings(): Promise<void> {
  await showAppBottomSheet(<BookPageSettingsSheet />, {
    title: translate("books.settings.title"),
    hasDivider: true,
  });
  await updateSettingFromScreen();
}

function BookPageSettingsSheet() {
  const settings = useSettings();
  const row = (name: "collections" | "tags", setting: "bookCollectionsOneLine" | "bookTagsOneLine") => (
    <SwitchRow
      title={translate(`books.settings.${name}OneLine.title`)}
      description={translate(`books.settings.${name}OneLine.desc`)}
      value={settings[setting]}
      onToggle={(isOn) => locate(SettingsBloc).set(setting, isOn)}
    />
  );
  return (
    <div className={sheet.fields}>
      {row("collections", "bookCollectionsOneLine")}
      <AppDivider color="var(--line)" />
      {row("tags", "bookTagsOneLine")}
    </div>
  );
}
