import type { ImageLimits } from "@/platform/cropImageFile";
import { pushPageWith } from "../navigation/navigator";

export interface ImageCropOptions extends ImageLimits {
  /** Width by height. The reader can then choose the place and size, but no other shape. */
  aspectRatio?: number;
  /** The shape that is offered first, when the reader can choose another. */
  firstRatio?: number;
  /** Shows the part as a disc, for pictures that are shown as one. */
  isCircle?: boolean;
}

declare module "@/ui/navigation/screens" {
  interface Screens {
    image_cropper_page: { args: { image: Blob; options: ImageCropOptions }; result: File };
  }
}

/** Lets the reader choose a part of a picture, which comes back as a JPEG file; nothing when he goes back. */
export function openImageCropperPage(image: Blob, options: ImageCropOptions = {}): Promise<File | undefined> {
  return pushPageWith("image_cropper_page", { image, options }, { transition: "fade" });
}
