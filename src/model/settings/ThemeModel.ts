import { translate } from "@/text/texts";
import { type JsonMap, readInteger, readText, readTextOrNull } from "../JsonMap";
import { type ArgbColor, brightnessOf, clearestOn, contrastColor, mixColors, WHITE } from "./colors";

/** The colours of the whole app: one of the presets, or made from the reader's own colour set. */
export interface ThemeModel {
  themeType: string;
  themeName: string | null;
  customIndex: number;
  isLightBg: boolean;
  isLightPrimary: boolean;
  isLightSecondary: boolean;
  primary: ArgbColor;
  primaryLight: ArgbColor;
  primaryDark: ArgbColor;
  secondary: ArgbColor;
  bg: ArgbColor;
  cardBg: ArgbColor;
  bgCircleColor: ArgbColor;
  text: ArgbColor;
  onPrimary: ArgbColor;
  onSecondary: ArgbColor;
}

/** A colour set that the reader made. */
export interface CustomThemeColorsModel {
  name: string;
  customIndex: number;
  primary: ArgbColor;
  secondary: ArgbColor;
  bg: ArgbColor;
  cardBg: ArgbColor;
  text: ArgbColor;
  onPrimary: ArgbColor;
  onSecondary: ArgbColor;
}

export const CUSTOM_THEME = "custom";

interface Preset {
  dark?: true;
  bg: ArgbColor;
  primary: ArgbColor;
  primaryDark: ArgbColor;
  primaryLight: ArgbColor;
  secondary: ArgbColor;
  isLightPrimary?: boolean;
  isLightSecondary?: boolean;
  cardBg?: ArgbColor;
}

function colorsOf(
  bg: number,
  primary: number,
  primaryDark: number,
  primaryLight: number,
  secondary: number,
  options: Partial<Preset> = {},
): Preset {
  const opaque = (rgb: number) => (0xff000000 | rgb) >>> 0;
  return {
    bg: opaque(bg),
    primary: opaque(primary),
    primaryDark: opaque(primaryDark),
    primaryLight: opaque(primaryLight),
    secondary: opaque(secondary),
    ...options,
    ...(options.cardBg === undefined ? {} : { cardBg: opaque(options.cardBg) }),
  };
}

const dark = true as const;
const darkPrimary = { isLightPrimary: false };
const lightSecondary = { isLightSecondary: true };
const darkSecondary = { isLightSecondary: false };

/** In the order in which the theme list offers them. */
const PRESETS = {
  light: colorsOf(0xf8f0e5, 0x3b739f, 0x2d587a, 0x4e81a8, 0xf3c11d, darkPrimary),
  dark: colorsOf(0x000000, 0x2d587a, 0x264b67, 0x4e81a8, 0xf3c11d, { dark, ...lightSecondary }),
  blackOnWhite: colorsOf(0xececec, 0x181818, 0x070707, 0x282828, 0xf3c11d, darkPrimary),
  darkOnlyBlue: colorsOf(0x040405, 0x2d587a, 0x264b67, 0x4e81a8, 0x628fb2, { dark, cardBg: 0x24262b }),
  bloodyNight: colorsOf(0x000000, 0x7d0303, 0x1c0000, 0x950f0f, 0xf3c11d, {
    dark,
    ...lightSecondary,
    cardBg: 0x2c2c2e,
  }),
  lightPink: colorsOf(0xfdf2f6, 0xf8bbd0, 0xdfa8bb, 0xfad6e2, 0x6699e8, darkPrimary),
  pinkBlossom: colorsOf(0xfdf2f6, 0xf8bbd0, 0xdfa8bb, 0xfad6e2, 0xdc5786, {
    ...darkPrimary,
    ...darkSecondary,
  }),
  lightViolet: colorsOf(0xe8e8e8, 0xae7cef, 0x9c6fd7, 0xc6a3f3, 0x7cefae, darkPrimary),
  darkPeach: colorsOf(0x131313, 0xe18369, 0x63362a, 0xe69a85, 0xcd6092, { dark, cardBg: 0x313131 }),
  coffee: colorsOf(0x202020, 0x612600, 0x2a0e00, 0x863500, 0x3e81a0, { dark, cardBg: 0x313131 }),
  lightYellow: colorsOf(0xfaf4e6, 0xf5c529, 0xcea315, 0xfad45d, 0xc529f5),
  kakao: colorsOf(0xfaf4e6, 0xf5c529, 0xcea315, 0xfad45d, 0xb36200),
  darkBrown: colorsOf(0x151103, 0x6a5000, 0x2d1e00, 0x8b6400, 0x9e52f8, { dark, cardBg: 0x262522 }),
  lightPeach: colorsOf(0xf6ede9, 0xf5a781, 0xde7e4e, 0xfcba99, 0x408db3),
  redPeach: colorsOf(0xf6ede9, 0xf5a781, 0xde7e4e, 0xfcba99, 0xb13e22, darkSecondary),
  darkBlue: colorsOf(0x040405, 0x1f4185, 0x071531, 0x2e54a0, 0x508734, { dark, cardBg: 0x24262b }),
};

type ThemePreset = keyof typeof PRESETS;

export const themePresetKeys = Object.keys(PRESETS) as readonly ThemePreset[];

function isPreset(key: string): key is ThemePreset {
  return Object.hasOwn(PRESETS, key);
}

export function themeNameLabel(key: ThemePreset): string {
  return translate(`themeSettings.name.${key}`);
}

/** The built-in theme of a key; "light" for a key that is none. */
function preset(key: string): ThemeModel {
  const themeType = isPreset(key) ? key : "light";
  const colors: Preset = PRESETS[themeType];
  const isLight = !colors.dark;
  return {
    themeType,
    themeName: themeNameLabel(themeType),
    customIndex: -1,
    isLightBg: isLight,
    isLightPrimary: colors.isLightPrimary ?? isLight,
    isLightSecondary: colors.isLightSecondary ?? isLight,
    primary: colors.primary,
    primaryLight: colors.primaryLight,
    primaryDark: colors.primaryDark,
    secondary: colors.secondary,
    bg: colors.bg,
    cardBg: colors.cardBg ?? mixColors(colors.bg, WHITE, isLight ? 0.6 : 0.15),
    bgCircleColor: isLight ? colors.primary : colors.primaryDark,
    text: contrastColor(colors.bg),
    onPrimary: contrastColor(colors.primary),
    onSecondary: contrastColor(colors.secondary),
  };
}

/** A preset is called by its name in the present language, whatever it was when it was stored. */
function displayName(theme: ThemeModel): string {
  const { themeType, themeName } = theme;
  if (themeType === CUSTOM_THEME) return themeName ?? "";
  return themeNameLabel(isPreset(themeType) ? themeType : "light");
}

function requiredColor(map: JsonMap, key: string): ArgbColor {
  const value: unknown = map[key];
  if (!Number.isInteger(value)) throw new TypeError(`"${key}" is not a colour`);
  return (value as number) >>> 0;
}

function requiredTruth(map: JsonMap, key: string): boolean {
  const value: unknown = map[key];
  if (typeof value !== "boolean") throw new TypeError(`"${key}" is not a truth value`);
  return value;
}

/** The main colours with the text colours on them; records of older versions have no text colours. */
function readColors(map: JsonMap) {
  const colors = {
    primary: requiredColor(map, "primary"),
    secondary: requiredColor(map, "secondary"),
    bg: requiredColor(map, "bg"),
    cardBg: requiredColor(map, "cardBg"),
  };
  const textOn = (key: string, background: ArgbColor) =>
    readInteger(map, key, contrastColor(background)) >>> 0;
  return {
    ...colors,
    text: textOn("text", colors.bg),
    onPrimary: textOn("onPrimary", colors.primary),
    onSecondary: textOn("onSecondary", colors.secondary),
  };
}

function themeFromJson(map: JsonMap): ThemeModel {
  return {
    themeType: readText(map, "themeType", "light"),
    themeName: readTextOrNull(map, "themeName"),
    customIndex: readInteger(map, "customIndex", -1),
    isLightBg: requiredTruth(map, "isLightBg"),
    isLightPrimary: requiredTruth(map, "isLightPrimary"),
    isLightSecondary: requiredTruth(map, "isLightSecondary"),
    primaryLight: requiredColor(map, "primaryLight"),
    primaryDark: requiredColor(map, "primaryDark"),
    bgCircleColor: requiredColor(map, "bgCircleColor"),
    ...readColors(map),
  };
}

function themeToJson(theme: ThemeModel): JsonMap {
  return {
    themeType: theme.themeType,
    themeName: displayName(theme),
    customIndex: theme.customIndex,
    isLightBg: theme.isLightBg,
    isLightPrimary: theme.isLightPrimary,
    isLightSecondary: theme.isLightSecondary,
    primary: theme.primary,
    primaryLight: theme.primaryLight,
    primaryDark: theme.primaryDark,
    secondary: theme.secondary,
    bg: theme.bg,
    cardBg: theme.cardBg,
    bgCircleColor: theme.bgCircleColor,
    text: theme.text,
    onPrimary: theme.onPrimary,
    onSecondary: theme.onSecondary,
  };
}

function colorSetFromJson(map: JsonMap): CustomThemeColorsModel {
  if (typeof map.name !== "string" || !Number.isInteger(map.customIndex)) {
    throw new TypeError("A colour set needs a name and an index");
  }
  return { name: map.name, customIndex: map.customIndex, ...readColors(map) };
}

function colorSetToJson(set: CustomThemeColorsModel): JsonMap {
  const { name, customIndex, primary, secondary, bg, cardBg, text, onPrimary, onSecondary } = set;
  return { name, customIndex, primary, secondary, bg, cardBg, text, onPrimary, onSecondary };
}

/** The colour set that makes such a theme, to change or to hand on. */
function colorSetFromTheme(theme: ThemeModel): CustomThemeColorsModel {
  const { customIndex, primary, secondary, bg, cardBg, text, onPrimary, onSecondary } = theme;
  return {
    name: displayName(theme),
    customIndex,
    primary,
    secondary,
    bg,
    cardBg,
    text,
    onPrimary,
    onSecondary,
  };
}

/** The theme as it is shown: on the colours of a preset stands what is clearest, in an own theme what the reader chose. */
export function shownTheme(theme: ThemeModel): ThemeModel {
  if (theme.themeType === CUSTOM_THEME) return theme;
  return { ...theme, onPrimary: clearestOn(theme.primary), onSecondary: clearestOn(theme.secondary) };
}

/** The theme that a colour set makes. */
export function customThemeToTheme(set: CustomThemeColorsModel): ThemeModel {
  return {
    themeType: CUSTOM_THEME,
    themeName: set.name,
    customIndex: set.customIndex,
    isLightBg: brightnessOf(set.bg) === "light",
    isLightPrimary: brightnessOf(set.primary) === "light",
    isLightSecondary: brightnessOf(set.secondary) === "light",
    primary: set.primary,
    primaryLight: mixColors(set.primary, WHITE, 0.2),
    primaryDark: mixColors(set.primary, 0xff000000, 0.3),
    secondary: set.secondary,
    bg: set.bg,
    cardBg: set.cardBg,
    bgCircleColor: set.primary,
    text: set.text,
    onPrimary: set.onPrimary,
    onSecondary: set.onSecondary,
  };
}

export const ThemeModel = {
  preset,
  defaultLight: () => preset("light"),
  displayName,
  fromJson: themeFromJson,
  toJson: themeToJson,
};

export const CustomThemeColorsModel = {
  fromJson: colorSetFromJson,
  fromTheme: colorSetFromTheme,
  toJson: colorSetToJson,
};
