import { type FileStore, storedPath } from "@/platform/FileStore";
import { logError } from "@/platform/log";
import { forgetPictureUrl } from "@/platform/pictureUrls";
import { isHttpUrl } from "@/text/links";

const imagesFolder = storedPath("verolind_data/images/");

/**
 * Removes the file of a picture that a record names. Records come from other devices and from archives too: a path
 * that leads elsewhere, or to a whole folder, removes nothing. A file that can't be removed is no failure: the record has
 * let go of it.
 */
export async function removeLocalImage(files: FileStore, image: string): Promise<void> {
  if (image === "" || isHttpUrl(image)) return;
  const path = storedPath(image);
  if (!path.startsWith(imagesFolder) || path.split("/").includes("..")) return;
  forgetPictureUrl(image);
  try {
    if (await files.exists(path)) await files.remove(path);
  } catch (error) {
    logError(`The picture ${image} could not be removed`, error);
  }
}
