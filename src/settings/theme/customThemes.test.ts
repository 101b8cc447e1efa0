import { expect, test } from "vitest";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { CustomThemeColorsModel, customThemeToTheme, ThemeModel } from "@/model/settings/ThemeModel";
import { addCustomTheme, deleteCustomTheme, loadThemes, updateCustomTheme } from "./customThemes";
import { makeThemeFile, readThemeFile } from "./themeFile";

const coffee = CustomThemeColorsModel.fromTheme(ThemeModel.preset("coffee"));
const own = (customIndex: number) => ({ ...coffee, customIndex, name: `Own ${customIndex}` });

function settingsWith(...indexes: number[]): SettingsModel {
  const settings = SettingsModel.defaults();
  settings.customThemes = indexes.map(own);
  return settings;
}

const shownKeys = (settings: SettingsModel) =>
  loadThemes(settings).map((theme) => (theme.themeType === "custom" ? theme.customIndex : theme.themeType));

test("the reader's own themes come first, the newest on top", () => {
  const keys = shownKeys(settingsWith(1, 4, 2));
  expect(keys.slice(0, 5)).toEqual([4, 2, 1, "light", "dark"]);
  expect(keys).toHaveLength(19);
});

test("a theme that is added or changed is worn at once", () => {
  const settings = settingsWith(2);
  addCustomTheme(settings, own(7));
  expect(settings.theme).toEqual(customThemeToTheme({ ...own(7), customIndex: 3 }));
  const changed = { ...own(2), name: "Sea" };
  updateCustomTheme(settings, changed);
  expect(settings.theme).toEqual(customThemeToTheme(changed));
  expect(shownKeys(settings).slice(0, 3)).toEqual([3, 2, "light"]);
});

test("a theme that was deleted elsewhere meanwhile does not come back", () => {
  const settings = settingsWith(1);
  updateCustomTheme(settings, own(5));
  expect(settings).toMatchObject({ customThemes: [own(1)], theme: null });
});

test("when the worn theme is deleted, the next one takes its place", () => {
  const settings = settingsWith(1, 2, 3);
  const wear = (index: number) => {
    settings.theme = customThemeToTheme(own(index));
    return settings.theme;
  };
  wear(1);
  deleteCustomTheme(settings, customThemeToTheme(own(3)));
  expect(settings.theme?.customIndex).toBe(1);
  deleteCustomTheme(settings, wear(2));
  expect(settings.theme?.customIndex).toBe(1);
  deleteCustomTheme(settings, wear(1));
  expect(settings.theme?.themeType).toBe("light");
});

test("a theme goes through a file", async () => {
  const file = makeThemeFile(own(3));
  expect(file.name).toBe("custom_3.theme");
  expect(await readThemeFile(file)).toEqual(own(3));
});

test.each([
  ["no JSON", "theme"],
  ["a list", "[]"],
  ["no name", JSON.stringify({ ...own(1), name: 5 })],
  ["a colour in words", JSON.stringify({ ...own(1), bg: "red" })],
  ["far too much", JSON.stringify({ ...own(1), name: "a".repeat(1_000_000) })],
])("a file with %s is no theme", async (_, text) => {
  await expect(readThemeFile(new File([text], "a.theme"))).rejects.toThrow();
});
