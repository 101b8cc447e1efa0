/** More than this many pixels take long, and more than some browsers can draw. */
const MOST_PIXELS = 40e6;

/** Draws an element as a PNG picture, `size` times as large as on the screen. */
export async function makeCardPicture(card: HTMLElement, size: number): Promise<Blob> {
  const { snapdom } = await import("@zumer/snapdom");
  await document.fonts.ready;
  tellDirections(card);
  const { offsetWidth: width, offsetHeight: height } = card;
  let scale = Math.min(devicePixelRatio * size, Math.sqrt(MOST_PIXELS / (width * height)));
  for (;;) {
    const drawn = await snapdom(card, { embedFonts: true, scale, dpr: 1 });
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
