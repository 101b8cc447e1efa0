import { type FileStore, storedPath } from "@/platform/FileStore";
import { forgetPictureUrl } from "@/platform/pictureUrls";
import { isHttpUrl } from "@/text/links";

const imagesFolder = storedPath("verolind_data/images/");

/**
 * Removes the file of a picture that a record names. Records come from other devices and from archives too: a path
 * that leads elsewhere, or to a whole folder, removes nothing.
 */
export async function removeLocalImage(files: FileStore, image: string): Promise<void> {
  if (image === "" || isHttpUrl(image)) return;
  const path = storedPath(image);
  if (!path.startsWith(imagesFolder) || path.split("/").includes("..")) return;
  forgetPictureUrl(image);
  if (await files.exists(path)) await files.remove(path);
}
