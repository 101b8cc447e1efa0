import { type ArgbColor, clearestOn, cssColor, legibleColor } from "@/model/settings/colors";
import { CUSTOM_THEME, shownTheme, type ThemeModel } from "@/model/settings/ThemeModel";

/** Puts the colours of a theme into the custom properties that every style reads. */
export function applyTheme(theme: ThemeModel, root: HTMLElement = document.documentElement): void {
  for (const [name, color] of Object.entries(colorsOf(shownTheme(theme))))
    root.style.setProperty(`--${name}`, cssColor(color));
  const scheme = theme.isLightBg ? "light" : "dark";
  root.style.colorScheme = scheme;
  // The same once more, for the style sheet: see tokens.css.
  root.dataset.theme = scheme;
  if (root !== document.documentElement) return;
  // A phone's status bar takes the colour of the page.
  document.querySelector('meta[name="theme-color"]')?.setAttribute("content", cssColor(theme.bg));
}

function colorsOf(theme: ThemeModel): Record<string, ArgbColor> {
  const legible = (color: ArgbColor, contrast?: number) =>
    legibleColor(color, theme.text, [theme.bg, theme.cardBg], contrast);
  return {
    primary: theme.primary,
    "primary-light": theme.primaryLight,
    "primary-dark": theme.primaryDark,
    secondary: theme.secondary,
    bg: theme.bg,
    "card-bg": theme.cardBg,
    text: theme.text,
    "on-primary": theme.onPrimary,
    "on-secondary": theme.onSecondary,
    "primary-text": legible(theme.primary),
    "secondary-text": legible(theme.secondary),
    star: legible(theme.secondary, 3),
    progress: legible(theme.primary, 3),
    ...headerColors(theme),
  };
}

/** In dark themes the ground of the main pages is darker than the main colour, and other words are clearest on it. */
function headerColors({ themeType, primary, primaryDark, bgCircleColor, onPrimary }: ThemeModel) {
  const isOwn = themeType === CUSTOM_THEME;
  const words = isOwn ? onPrimary : clearestOn(bgCircleColor);
  return {
    "bg-circle": bgCircleColor,
    "on-circle": words,
    // The upper end of a book's header, which goes over into the darker shade.
    "book-header": isOwn ? primary : legibleColor(primary, primaryDark, [words]),
  };
}
