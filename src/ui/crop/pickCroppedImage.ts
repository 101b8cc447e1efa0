import { logError } from "@/platform/log";
import { pickGalleryImage, takeCameraPhoto } from "@/platform/pickImage";
import { CheckLock } from "@/state/CheckLock";
import { type ImageCropOptions, openImageCropperPage } from "./openImageCropperPage";

/**
 * A picture of the reader's own, as he cuts it; nothing when he changes his mind. Call it right after a tap, or the
 * browser refuses to ask him.
 */
export async function pickCroppedImage(
  source: "camera" | "gallery",
  options: ImageCropOptions,
): Promise<File | undefined> {
  const image = await pickImageFile(source);
  return image && openImageCropperPage(image, options);
}

/** The same as it is. */
export function pickImageFile(source: "camera" | "gallery"): Promise<File | undefined> {
  const pick = source === "camera" ? takeCameraPhoto : pickGalleryImage;
  return CheckLock.instance.suspendWhile(pick).catch((error) => {
    logError(`imageSource = ${source}\nerror =`, error);
    throw error;
  });
}
