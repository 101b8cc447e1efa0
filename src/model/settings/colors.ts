/** Colours are 32-bit ARGB numbers, as records store them. */
export type ArgbColor = number;

export const BLACK: ArgbColor = 0xff000000;
export const WHITE: ArgbColor = 0xffffffff;

export function channelsOf(color: ArgbColor): { alpha: number; red: number; green: number; blue: number } {
  return {
    alpha: (color >>> 24) & 255,
    red: (color >>> 16) & 255,
    green: (color >>> 8) & 255,
    blue: color & 255,
  };
}

export function argb(alpha: number, red: number, green: number, blue: number): ArgbColor {
  return ((alpha << 24) | (red << 16) | (green << 8) | blue) >>> 0;
}

/** The colour that lies a share of the way from one to another, channel by channel. */
export function mixColors(from: ArgbColor, to: ArgbColor, share: number): ArgbColor {
  const a = channelsOf(from);
  const b = channelsOf(to);
  const mix = (x: number, y: number) => Math.round(x + (y - x) * share);
  return argb(mix(a.alpha, b.alpha), mix(a.red, b.red), mix(a.green, b.green), mix(a.blue, b.blue));
}

function relativeLuminance(color: ArgbColor): number {
  const linear = (channel: number) => {
    const c = channel / 255;
    return c <= 0.03928 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4;
  };
  const { red, green, blue } = channelsOf(color);
  return 0.2126 * linear(red) + 0.7152 * linear(green) + 0.0722 * linear(blue);
}

type Brightness = "light" | "dark";

export function brightnessOf(color: ArgbColor): Brightness {
  return relativeLuminance(color) > 0.5 ? "light" : "dark";
}

/** Black on a light colour, white on a dark one. */
export function contrastColor(color: ArgbColor): ArgbColor {
  return brightnessOf(color) === "light" ? BLACK : WHITE;
}

/** How well two colours stand out from each other: 1 not at all, 3 enough for signs, 4.5 enough for words. */
function contrastRatio(a: ArgbColor, b: ArgbColor): number {
  const [darker, lighter] = [relativeLuminance(a), relativeLuminance(b)].sort((x, y) => x - y);
  return (lighter! + 0.05) / (darker! + 0.05);
}

/** Black or white, whichever stands out more from a colour. */
export function clearestOn(color: ArgbColor): ArgbColor {
  return contrastRatio(WHITE, color) >= contrastRatio(BLACK, color) ? WHITE : BLACK;
}

/** The colour itself, moved towards the text colour as little as it takes to stand out from all backgrounds. */
export function legibleColor(
  color: ArgbColor,
  text: ArgbColor,
  backgrounds: ArgbColor[],
  contrast = 4.5,
): ArgbColor {
  for (let share = 0; share < 1; share += 0.05) {
    const mixed = mixColors(color, text, share);
    if (backgrounds.every((background) => contrastRatio(mixed, background) >= contrast)) return mixed;
  }
  return text;
}

export function cssColor(color: ArgbColor, opacity = 1): string {
  const { alpha, red, green, blue } = channelsOf(color);
  return `rgb(${red} ${green} ${blue} / ${(alpha / 255) * opacity})`;
}
