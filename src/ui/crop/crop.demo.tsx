/*
 * Tries the cropping page with a drawn picture, a file that is no picture, and images from the
 * gallery or camera. Each button passes its image and options to `crop`, which opens the page and
 * shows the file that comes back.
 */
import { useState } from "react";
import { pickGalleryImage, takeCameraPhoto } from "@/platform/pickImage";
import type { Demos } from "../demo";
import { registerScreens } from "../navigation/navigator";
import { type ImageCropOptions, openImageCropperPage } from "./openImageCropperPage";

// Ties the name that `openImageCropperPage` pushes to the page, which is loaded only when it is
// asked for.
registerScreens({ image_cropper_page: () => import("./ImageCropperPage") });

/**
 * A portrait of 6 by 8 squares of 200 pixels. Hue changes by row and lightness by column, from 30%
 * to 70%, so one can see which part was cut.
 */
async function drawPicture(): Promise<Blob> {
  const canvas = new OffscreenCanvas(1200, 1600);
  const pen = canvas.getContext("2d")!;
  for (let row = 0; row < 8; row++) {
    for (let column = 0; column < 6; column++) {
      pen.fillStyle = `hsl(${row * 40} 50% ${30 + column * 8}%)`;
      pen.fillRect(column * 200, row * 200, 200, 200);
    }
  }
  return canvas.convertToBlob();
}

function Cropping() {
  const [result, setResult] = useState<{ url: string; type: string }>();
  // Without an image, or when the page closes without a file, the earlier result stays.
  async function crop(image: Blob | undefined, options: ImageCropOptions) {
    const file = image && (await openImageCropperPage(image, options));
    if (file) setResult({ url: URL.createObjectURL(file), type: file.type });
  }
  const limits = { maxWidth: 600, maxHeight: 600 };
  return (
    <div style={{ display: "grid", gap: 16, justifyItems: "start" }}>
      <button type="button" onClick={async () => crop(await drawPicture(), limits)}>
        Any shape
      </button>
      <button
        type="button"
        onClick={async () => crop(await drawPicture(), { ...limits, aspectRatio: 1, isCircle: true })}
      >
        A disc
      </button>
      <button type="button" onClick={async () => crop(new Blob(["no picture"]), limits)}>
        A broken file
      </button>
      <button type="button" onClick={async () => crop(await pickGalleryImage(), limits)}>
        From the gallery
      </button>
      <button type="button" onClick={async () => crop(await takeCameraPhoto(), limits)}>
        From the camera
      </button>
      {result && <img src={result.url} alt={result.type} style={{ maxInlineSize: "100%" }} />}
    </div>
  );
}

export const demos: Demos = { ImageCropperPage: Cropping };
