import { expect, it } from "vitest";
import { isSameValue } from "../isSameValue";
import { BLACK, WHITE } from "./colors";
import {
  CustomThemeColorsModel,
  customThemeToTheme,
  shownTheme,
  ThemeModel,
  themeNameLabel,
} from "./ThemeModel";

it("builds the presets with readable texts on their colours", () => {
  expect(ThemeModel.preset("light")).toMatchObject({
    cardBg: 0xfffcf9f5,
    bgCircleColor: 0xff3b739f,
    text: BLACK,
    onPrimary: WHITE,
    onSecondary: BLACK,
  });
  expect(ThemeModel.preset("dark")).toMatchObject({
    cardBg: 0xff262626,
    bgCircleColor: 0xff264b67,
    text: WHITE,
  });
  for (const key of ["custom", "nothing", "constructor"]) {
    expect(isSameValue(ThemeModel.preset(key), ThemeModel.defaultLight()), key).toBe(true);
  }
  expect(isSameValue(ThemeModel.preset("kakao"), ThemeModel.preset("lightYellow"))).toBe(false);
});

it("fills in the text colours that older records lack", () => {
  const coffee = ThemeModel.preset("coffee");
  const { text: _, onPrimary: _p, onSecondary: _s, ...older } = ThemeModel.toJson(coffee);
  expect(ThemeModel.fromJson(older)).toEqual(coffee);
});

it("stores a preset under its present name and an own theme under the reader's", () => {
  const stored = { ...ThemeModel.preset("coffee"), themeName: "Kaffee" };
  expect(ThemeModel.toJson(stored).themeName).toBe(themeNameLabel("coffee"));
  expect(ThemeModel.toJson({ ...stored, themeType: "custom" }).themeName).toBe("Kaffee");
  expect(ThemeModel.toJson({ ...stored, themeType: "custom", themeName: null }).themeName).toBe("");
});

it("makes a theme of the reader's colours, and keeps them", () => {
  const colors = { primary: 0xff000080, secondary: 0xffffff00, bg: WHITE, cardBg: 0xffeeeeee };
  const set = CustomThemeColorsModel.fromJson({ name: "Mine", customIndex: 2, ...colors });
  expect(CustomThemeColorsModel.fromJson(CustomThemeColorsModel.toJson(set))).toEqual(set);
  expect(customThemeToTheme(set)).toMatchObject({
    themeType: "custom",
    themeName: "Mine",
    customIndex: 2,
    isLightBg: true,
    isLightPrimary: false,
    primaryLight: 0xff333399,
    primaryDark: 0xff00005a,
    onPrimary: WHITE,
    onSecondary: BLACK,
  });
});

it("shows the clearest words on the colours of a preset, and the reader's own on his", () => {
  const peach = ThemeModel.preset("darkPeach");
  expect(peach.onPrimary).toBe(WHITE);
  expect(shownTheme(peach).onPrimary).toBe(BLACK);
  const own = customThemeToTheme(CustomThemeColorsModel.fromTheme(peach));
  expect(shownTheme(own).onPrimary).toBe(WHITE);
});

it("refuses a theme or a colour set that lacks a colour", () => {
  const { bg: _, ...theme } = ThemeModel.toJson(ThemeModel.defaultLight());
  expect(() => ThemeModel.fromJson(theme)).toThrow(TypeError);
  expect(() => ThemeModel.fromJson({ ...theme, bg: "#fff" })).toThrow(TypeError);
  expect(() => CustomThemeColorsModel.fromJson({ ...theme, name: "Mine" })).toThrow(TypeError);
});
