const startsInHex: [type: string, start: RegExp][] = [
  ["image/jpeg", /^ffd8ff/],
  ["image/png", /^89504e470d0a1a0a/],
  ["image/gif", /^474946383[79]61/],
  ["image/webp", /^52494646.{8}57454250/],
  ["image/avif", /^.{8}66747970617669(66|73)/],
  ["image/bmp", /^424d/],
  ["image/x-icon", /^00000100/],
];

/** The type of a picture by its first bytes, whatever it was called. Drawings that can run scripts (SVG) are none. */
export function pictureType(content: Buffer): string | undefined {
  const start = content.toString("hex", 0, 16);
  return startsInHex.find(([, pattern]) => pattern.test(start))?.[0];
}
