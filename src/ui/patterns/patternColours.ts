import { remainder, SeededRandom } from "./SeededRandom";

function patternSeedHash(seed: number): number {
  const product = BigInt.asIntN(64, BigInt(seed) * 2654435761n);
  return remainder(Number(product % 2147483647n), 2147483647);
}

/** A colour by hue in degrees, saturation and value, as CSS writes it. */
function hsv(hue: number, saturation: number, value: number): string {
  const lightness = value * (1 - saturation / 2);
  const share = (value - lightness) / Math.min(lightness, 1 - lightness);
  return `hsl(${hue} ${share * 100}% ${lightness * 100}%)`;
}

/** The background and the foreground that belong to a seed: two deep colours, far apart, that carry white words. */
export function patternColours(seed: number): [background: string, foreground: string] {
  const hash = patternSeedHash(seed);
  const random = new SeededRandom(hash);
  const deep = (hue: number) => hsv(hue, 0.5 + 0.4 * random.nextDouble(), 0.4 + 0.3 * random.nextDouble());
  const hue = hash % 360;
  return [deep(hue), deep((hue + 60 + 120 * random.nextDouble()) % 360)];
}
