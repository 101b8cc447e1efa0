/** A part of a picture, in shares of its sides. */
interface ImageArea {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** In pixels; a side without a limit may be as long as it is. */
export interface ImageLimits {
  maxWidth?: number | undefined;
  maxHeight?: number | undefined;
}

/** The size of a picture made small enough for both limits, in its own proportions. It never grows. */
export function sizeWithin(
  width: number,
  height: number,
  limits: ImageLimits,
): [width: number, height: number] {
  const { maxWidth = width, maxHeight = height } = limits;
  const scale = Math.min(1, maxWidth / width, maxHeight / height);
  return [Math.max(1, Math.round(width * scale)), Math.max(1, Math.round(height * scale))];
}

/** Cuts the area out of a picture and makes it a JPEG file. Fails for a file that is no picture. */
export async function cropImageFile(image: Blob, area: ImageArea, limits: ImageLimits): Promise<File> {
  const bitmap = await createImageBitmap(image);
  const [x, y] = [area.x * bitmap.width, area.y * bitmap.height];
  const [width, height] = [area.width * bitmap.width, area.height * bitmap.height];
  const jpeg = await drawJpeg(bitmap, [x, y, width, height], sizeWithin(width, height, limits));
  bitmap.close();
  return new File([jpeg], "picture.jpg", { type: jpeg.type });
}

/** Draws a part of an image in a new size. */
export function drawJpeg(
  image: CanvasImageSource,
  part: [x: number, y: number, width: number, height: number],
  [width, height]: [width: number, height: number],
): Promise<Blob> {
  const canvas = new OffscreenCanvas(width, height);
  const pen = canvas.getContext("2d")!;
  pen.imageSmoothingQuality = "high";
  // What is see-through would turn black.
  pen.fillStyle = "white";
  pen.fillRect(0, 0, width, height);
  pen.drawImage(image, ...part, 0, 0, width, height);
  return canvas.convertToBlob({ type: "image/jpeg", quality: 0.9 });
}
