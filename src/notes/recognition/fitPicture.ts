/** A picture as it is shown: its place on the screen, and how much smaller it is there. */
export interface ShownPicture {
  picture: Blob;
  url: string;
  width: number;
  height: number;
  scale: number;
}

interface Size {
  width: number;
  height: number;
}

const fitFactor = (inner: Size, outer: Size) =>
  Math.min(outer.width / inner.width, outer.height / inner.height);

/** Makes a picture no larger than the screen can show: it is read as well, and sooner. */
export async function fitPicture(picture: Blob, area: Size): Promise<ShownPicture> {
  const bitmap = await createImageBitmap(picture);
  try {
    const shrink = Math.min(fitFactor(bitmap, area) * devicePixelRatio, 1);
    const size = { width: Math.round(bitmap.width * shrink), height: Math.round(bitmap.height * shrink) };
    const canvas = new OffscreenCanvas(size.width, size.height);
    canvas.getContext("2d")!.drawImage(bitmap, 0, 0, size.width, size.height);
    const small = shrink < 1 ? await canvas.convertToBlob({ type: "image/jpeg", quality: 0.9 }) : picture;
    const scale = Math.min(fitFactor(size, area), 1);
    return {
      picture: small,
      url: URL.createObjectURL(small),
      width: size.width * scale,
      height: size.height * scale,
      scale,
    };
  } finally {
    bitmap.close();
  }
}
