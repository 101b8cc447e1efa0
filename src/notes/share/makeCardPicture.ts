import type { SnapdomPlugin } from "@zumer/snapdom";
import { isWebKit } from "@/platform/webKit";

/** More than this many pixels take long, and more than some browsers can draw. */
const MOST_PIXELS = 40e6;
/** A higher picture is drawn in pieces, and in WebKit each shows the same words. */
const MOST_HEIGHT_IN_WEBKIT = 16_000;

/** Draws an element as a PNG picture, `size` times as large as on the screen. */
export async function makeCardPicture(card: HTMLElement, size: number): Promise<Blob> {
  const { snapdom } = await import("@zumer/snapdom");
  await document.fonts.ready;
  tellDirections(card);
  const { offsetWidth: width, offsetHeight: height } = card;
  let scale = Math.min(devicePixelRatio * size, Math.sqrt(MOST_PIXELS / (width * height)));
  if (isWebKit()) scale = Math.min(scale, MOST_HEIGHT_IN_WEBKIT / height);
  for (;;) {
    const plugins = isWebKit() ? [enlargeShadows(scale)] : [];
    const drawn = await snapdom(card, { embedFonts: true, scale, dpr: 1, plugins });
    const picture = await drawn.toBlob({ type: "png" });
    if (picture?.size) return picture;
    // Phones allow fewer pixels.
    scale /= 2;
    if (scale < 0.5) throw new Error("The picture could not be drawn");
  }
}

/** Lines with the same attributes are drawn alike, and "auto" doesn't say which way each of them runs. */
function tellDirections(card: HTMLElement): void {
  for (const line of card.querySelectorAll<HTMLElement>("[dir=auto]")) {
    line.dir = getComputedStyle(line).direction;
  }
}

/**
 * WebKit leaves shadows as small as they are when it draws a picture larger. Where the library finds one, measured in pixels, it
 * therefore stretches a small picture, and all of it is blurred. So the shadows of words, which make them readable, get their
 * final size here, and another unit. Those of boxes would also be in the wrong place.
 */
function enlargeShadows(scale: number): SnapdomPlugin {
  const enlarge = (length: string) => `${Number.parseFloat(length) * scale * 0.75}pt`;
  return {
    name: "shadows",
    beforeRender(context) {
      context.classCSS = context
        .classCSS!.replace(/box-shadow:[^;}]*/g, "box-shadow:none")
        .replace(/text-shadow:[^;}]*/g, (shadow) => shadow.replace(/\S+px/g, enlarge));
    },
  };
}
