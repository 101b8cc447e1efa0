import type { SettingsModel } from "@/model/settings/SettingsModel";
import {
  type CustomThemeColorsModel,
  customThemeToTheme,
  ThemeModel,
  themePresetKeys,
} from "@/model/settings/ThemeModel";

/** Every theme in the order in which they are offered: the reader's own, the newest first, then the built-in ones. */
export function loadThemes({ customThemes }: SettingsModel): ThemeModel[] {
  const newestFirst = customThemes.toSorted((a, b) => b.customIndex - a.customIndex);
  return [...newestFirst.map(customThemeToTheme), ...themePresetKeys.map(ThemeModel.preset)];
}

/** Adds a colour set under a number of its own, and puts the app into its colours. */
export function addCustomTheme(settings: SettingsModel, colors: CustomThemeColorsModel): void {
  const highest = Math.max(0, ...settings.customThemes.map((set) => set.customIndex));
  const added = { ...colors, customIndex: highest + 1 };
  settings.customThemes = [...settings.customThemes, added];
  settings.theme = customThemeToTheme(added);
}

/** Replaces the colour set of the same number, and puts the app into its colours. */
export function updateCustomTheme(settings: SettingsModel, colors: CustomThemeColorsModel): void {
  const index = settings.customThemes.findIndex((set) => set.customIndex === colors.customIndex);
  // Another device may have deleted it meanwhile.
  if (index < 0) return;
  settings.customThemes = settings.customThemes.with(index, colors);
  settings.theme = customThemeToTheme(colors);
}

/** Removes one of the reader's own themes. When the app is in its colours, the next theme takes its place. */
export function deleteCustomTheme(settings: SettingsModel, theme: ThemeModel): void {
  settings.customThemes = settings.customThemes.filter((set) => set.customIndex !== theme.customIndex);
  if (settings.theme && isSameTheme(settings.theme, theme)) settings.theme = loadThemes(settings)[0]!;
}

export function isSameTheme(a: ThemeModel, b: ThemeModel): boolean {
  return a.themeType === b.themeType && a.customIndex === b.customIndex;
}
