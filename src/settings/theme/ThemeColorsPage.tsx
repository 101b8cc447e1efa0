import { faFileImport, faPalette, faPlus } from "@fortawesome/free-solid-svg-icons";
import { AnalyticsService } from "@/cloud/AnalyticsService";
import { locate } from "@/platform/locator";
import { ThemeBloc } from "@/state/ThemeBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { IconTextButton } from "@/ui/buttons/IconTextButton";
import { Icon } from "@/ui/icons/Icon";
import { pushPage } from "@/ui/navigation/navigator";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { isSameTheme, loadThemes } from "./customThemes";
import styles from "./ThemeColorsPage.module.css";
import { ThemeTile } from "./ThemeTile";
import { importThemeFile } from "./themeActions";

declare module "@/ui/navigation/screens" {
  interface Screens {
    theme_color_setting: object;
  }
}

async function addTheme(): Promise<void> {
  AnalyticsService.logEvent("add_custom_theme_clicked");
  const add = await showListPickerSheet({
    title: translate("themeSettings.color.add.title"),
    options: [
      {
        value: () => pushPage("theme_color_custom"),
        title: translate("themeSettings.color.add.new"),
        icon: faPalette,
      },
      {
        value: importThemeFile,
        title: translate("themeSettings.color.add.import.title"),
        icon: faFileImport,
      },
    ],
  });
  await add?.();
}

export default function ThemeColorsPage() {
  const settings = useSettings();
  const { theme: current } = locate(ThemeBloc);
  return (
    <SettingsPage
      title={translate("themeSettings.color.title")}
      subtitle={translate("themeSettings.color.subtitle")}
      gap={32}
    >
      <div className={styles.themes}>
        <IconTextButton
          icon={<Icon icon={faPlus} size={20} />}
          label={translate("themeSettings.color.add.title")}
          radius={8}
          onTap={addTheme}
        />
        {loadThemes(settings).map((theme) => (
          <ThemeTile
            key={`${theme.themeType} ${theme.customIndex}`}
            theme={theme}
            isSelected={isSameTheme(theme, current)}
          />
        ))}
      </div>
    </SettingsPage>
  );
}
