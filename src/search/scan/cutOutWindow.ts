import { windowInPicture } from "./scanWindow";

/** Wide enough for the thinnest line of a barcode, and read quickly. */
const WIDTH = 640;

/** Draws what lies in the window on the canvas; false while the camera has no picture yet. */
export function cutOutWindow(video: HTMLVideoElement, canvas: HTMLCanvasElement): boolean {
  const { videoWidth, videoHeight, clientWidth, clientHeight } = video;
  if (videoWidth === 0 || clientWidth === 0) return false;
  const { left, top, width, height } = windowInPicture(
    { width: videoWidth, height: videoHeight },
    { width: clientWidth, height: clientHeight },
  );
  canvas.width = WIDTH;
  canvas.height = Math.round((WIDTH * height) / width);
  const context = canvas.getContext("2d", { willReadFrequently: true })!;
  context.drawImage(video, left, top, width, height, 0, 0, canvas.width, canvas.height);
  return true;
}
