import { updateSettingFromScreen } from "@/settings/updateSettingFromScreen";
import { locate } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { CheckSwitchRow } from "@/ui/choices/CheckSwitchRow";
import { showAppBottomSheet } from "@/ui/sheets/openSheet";
import styles from "./HomeSettingsSheet.module.css";

function HomeSettingsSheet() {
  const { homeShowRemainTimeInIngBooks } = useSettings();
  return (
    <div className={styles.rows}>
      <CheckSwitchRow
        title={translate("home.setting.showRemainTimeInIngBooks.title")}
        description={translate("home.setting.showRemainTimeInIngBooks.desc")}
        value={homeShowRemainTimeInIngBooks}
        onToggle={(isOn) => locate(SettingsBloc).set("homeShowRemainTimeInIngBooks", isOn)}
      />
    </div>
  );
}

/** What the home page shows. It is seen at once, and stored when the sheet closes. */
export async function openHomeSettings(): Promise<void> {
  await showAppBottomSheet(<HomeSettingsSheet />, {
    title: translate("home.setting.title"),
    hasDivider: true,
  });
  await updateSettingFromScreen();
}
