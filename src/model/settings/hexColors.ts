import { type ArgbColor, channelsOf } from "./colors";

/** The colour as "1E88E5", without its opacity. */
export function colorToHex6(color: ArgbColor): string {
  const { red, green, blue } = channelsOf(color);
  return [red, green, blue].map((channel) => channel.toString(16).toUpperCase().padStart(2, "0")).join("");
}

/** The digits of a colour code, without the signs that people put before them. */
export function hexDigitsOf(text: string): string {
  return text
    .trim()
    .toUpperCase()
    .replaceAll(/^#\s*|0X\s*/g, "");
}

/** Reads "#1E88E5", "0x1e88e5" or, with the opacity in front, "FF1E88E5"; null for what is no number. */
export function colorFromHex(text: string): ArgbColor | null {
  const digits = hexDigitsOf(text);
  if (!/^[0-9A-F]+$/.test(digits)) return null;
  return Number.parseInt(digits.length === 6 ? `FF${digits}` : digits, 16) >>> 0;
}
