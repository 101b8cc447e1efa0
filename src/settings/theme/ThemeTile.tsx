import { faFileExport, faPen, faTrashCan } from "@fortawesome/free-solid-svg-icons";
import { cssColor } from "@/model/settings/colors";
import { CUSTOM_THEME, ThemeModel } from "@/model/settings/ThemeModel";
import { lookupText, translate } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { CardBox } from "@/ui/cards/CardBox";
import { CheckDot } from "@/ui/icons/CheckDot";
import { pushPage } from "@/ui/navigation/navigator";
import { storeSetting } from "@/ui/settings/storeSetting";
import styles from "./ThemeTile.module.css";
import { deleteTheme, exportTheme } from "./themeActions";

/** A theme to choose. One that the reader made can also be changed, handed on and deleted. */
export function ThemeTile({ theme, isSelected }: { theme: ThemeModel; isSelected: boolean }) {
  const name = ThemeModel.displayName(theme);
  return (
    <CardBox
      className={styles.tile}
      radius={8}
      label={name || translate("themeSettings.color.custom")}
      aria-pressed={isSelected}
      onTap={() => storeSetting("theme", theme)}
    >
      <span
        className={styles.sample}
        style={{ background: cssColor(theme.cardBg), borderColor: cssColor(theme.bg) }}
      >
        <span className={styles.color} style={{ background: cssColor(theme.primary) }} />
        <span className={styles.color} style={{ background: cssColor(theme.secondary) }} />
      </span>
      <div className={styles.words}>
        <span className={styles.name}>{name}</span>
        {theme.themeType === CUSTOM_THEME && (
          <div className={styles.own}>
            <span className={styles.badge}>{translate("themeSettings.color.custom")}</span>
            <IconTapButton
              icon={faPen}
              label={translate("themeSettings.color.edit.title")}
              size={16}
              onTap={() => pushPage("theme_color_custom", { theme })}
            />
            <IconTapButton
              icon={faFileExport}
              label={translate("themeSettings.color.export")}
              size={16}
              onTap={() => exportTheme(theme)}
            />
            <IconTapButton
              icon={faTrashCan}
              label={lookupText("delete")}
              size={16}
              onTap={() => deleteTheme(theme)}
            />
          </div>
        )}
      </div>
      <CheckDot size={24} isMarked={isSelected} />
    </CardBox>
  );
}
