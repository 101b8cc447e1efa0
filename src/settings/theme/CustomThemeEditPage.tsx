import { useState } from "react";
import { isSameValue } from "@/model/isSameValue";
import { type ArgbColor, contrastColor, cssColor } from "@/model/settings/colors";
import {
  CustomThemeColorsModel,
  customThemeToTheme,
  shownTheme,
  type ThemeModel,
} from "@/model/settings/ThemeModel";
import { locate } from "@/platform/locator";
import { ThemeBloc } from "@/state/ThemeBloc";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { SettingsTile } from "@/ui/choices/SettingsTile";
import { useLeavingQuestion } from "@/ui/dialogs/useLeavingQuestion";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { saveAction } from "@/ui/page/saveAction";
import { updateSettingFromScreen } from "@/ui/settings/updateSettingFromScreen";
import { showColorPickerSheet } from "@/ui/sheets/showColorPickerSheet";
import { ThemedArea } from "@/ui/theme/ThemedArea";
import styles from "./CustomThemeEditPage.module.css";
import { addCustomTheme, updateCustomTheme } from "./customThemes";
import { ThemeSample } from "./ThemeSample";

declare module "@/ui/navigation/screens" {
  interface Screens {
    theme_color_custom: { args: CustomThemeEditArgs };
  }
}

interface CustomThemeEditArgs {
  /** The theme to change. Without it a new one begins with the colours that the app has now. */
  theme?: ThemeModel;
}

type ColorField = "primary" | "onPrimary" | "secondary" | "onSecondary" | "bg" | "cardBg" | "text";

/** Colours that are seen together stand together. */
const GROUPS: [field: ColorField, label: TextKey][][] = [
  [
    ["primary", "themeSettings.color.add.primary"],
    ["onPrimary", "themeSettings.color.add.onPrimary"],
  ],
  [
    ["secondary", "themeSettings.color.add.secondary"],
    ["onSecondary", "themeSettings.color.add.onSecondary"],
  ],
  [["bg", "themeSettings.color.add.background"]],
  [["cardBg", "themeSettings.color.add.card"]],
  [["text", "themeSettings.color.add.text"]],
];

/** Makes a theme or changes one. The page itself is drawn in its colours. */
export default function CustomThemeEditPage({ theme }: CustomThemeEditArgs) {
  const page = usePage<"theme_color_custom">();
  const [initial] = useState(() =>
    CustomThemeColorsModel.fromTheme(shownTheme(theme ?? locate(ThemeBloc).theme)),
  );
  const [colors, setColors] = useState(initial);
  useLeavingQuestion(!isSameValue(colors, initial));
  const change = (edit: Partial<CustomThemeColorsModel>) => setColors((before) => ({ ...before, ...edit }));

  async function pick(field: ColorField): Promise<void> {
    const color = await showColorPickerSheet(colors[field]);
    if (color !== undefined) change({ [field]: color });
  }

  async function save(): Promise<void> {
    const store = theme ? updateCustomTheme : addCustomTheme;
    if (await updateSettingFromScreen((settings) => store(settings, colors))) page.close();
  }

  return (
    <ThemedArea theme={customThemeToTheme(colors)} className={styles.page}>
      <AppScaffold
        title={translate(theme ? "themeSettings.color.edit.title" : "themeSettings.color.add.title")}
        subtitle={translate("themeSettings.color.add.subtitle")}
        actions={[saveAction(save)]}
        gap={32}
      >
        <LabelledTextField
          label={translate("themeSettings.color.add.name")}
          initialText={colors.name}
          enterKeyHint="done"
          onChange={(name) => change({ name })}
        />
        {GROUPS.map((fields) => (
          <div key={fields[0]![0]} className={styles.colors}>
            {fields.map(([field, label]) => (
              <SettingsTile
                key={field}
                title={translate(label)}
                trailing={<ColorCircle color={colors[field]} ground={colors.cardBg} />}
                onTap={() => pick(field)}
              />
            ))}
          </div>
        ))}
        <ThemeSample />
      </AppScaffold>
    </ThemedArea>
  );
}

function ColorCircle({ color, ground }: { color: ArgbColor; ground: ArgbColor }) {
  return (
    <span
      className={styles.color}
      style={{ background: cssColor(color), borderColor: cssColor(contrastColor(ground)) }}
    />
  );
}
