import { clearestOn, cssColor, legibleColor } from "@/model/settings/colors";
import type { ThemeModel } from "@/model/settings/ThemeModel";

/** Puts the colours of a theme into the custom properties that every style reads. */
export function applyTheme(theme: ThemeModel, root: HTMLElement = document.documentElement): void {
  const legible = (color: number, contrast?: number) =>
    legibleColor(color, theme.text, [theme.bg, theme.cardBg], contrast);
  // In dark themes the header lies on the darker shade, and the theme's own choice is right.
  const on = (color: number, own: number) => (theme.isLightBg ? clearestOn(color) : own);
  const colors = {
    primary: theme.primary,
    "primary-light": theme.primaryLight,
    "primary-dark": theme.primaryDark,
    secondary: theme.secondary,
    bg: theme.bg,
    "card-bg": theme.cardBg,
    "bg-circle": theme.bgCircleColor,
    text: theme.text,
    "on-primary": on(theme.primary, theme.onPrimary),
    "on-secondary": on(theme.secondary, theme.onSecondary),
    "primary-text": legible(theme.primary),
    "secondary-text": legible(theme.secondary),
    star: legible(theme.secondary, 3),
    progress: legible(theme.primary, 3),
  };
  for (const [name, color] of Object.entries(colors)) root.style.setProperty(`--${name}`, cssColor(color));
  const scheme = theme.isLightBg ? "light" : "dark";
  root.style.colorScheme = scheme;
  // The same once more, for the style sheet: see tokens.css.
  root.dataset.theme = scheme;
  if (root !== document.documentElement) return;
  // A phone's status bar takes the colour of the page.
  document.querySelector('meta[name="theme-color"]')?.setAttribute("content", cssColor(theme.bg));
}
