import { drawJpeg, type ImageLimits, sizeWithin } from "./cropImageFile";

/** Beyond this many pixels only a JPEG is drawn: the browser unpacks it no larger than it is asked for. */
const MOST_PIXELS = 50_000_000;

/** Makes a picture small enough for the limits. One that is so already stays as it is. */
export async function shrinkPicture(picture: Blob, limits: ImageLimits): Promise<Blob> {
  const image = new Image();
  image.src = URL.createObjectURL(picture);
  try {
    // Not `decode`, which would unpack all of it.
    await new Promise((resolve, reject) => {
      image.onload = resolve;
      image.onerror = () => reject(new Error("The picture can't be shown"));
    });
    const { naturalWidth, naturalHeight } = image;
    const size = sizeWithin(naturalWidth, naturalHeight, limits);
    if (size[0] === naturalWidth && size[1] === naturalHeight) return picture;
    if (picture.type !== "image/jpeg" && naturalWidth * naturalHeight > MOST_PIXELS) {
      throw new Error(`The picture is too large: ${naturalWidth} x ${naturalHeight}`);
    }
    return await drawJpeg(image, [0, 0, naturalWidth, naturalHeight], size);
  } finally {
    URL.revokeObjectURL(image.src);
  }
}
