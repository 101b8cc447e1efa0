import { FileStore, storedPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { makePictureUrl } from "@/platform/pictureUrls";
import { loadWebPicture } from "@/platform/webPictures";
import { isHttpUrl } from "@/text/links";

/** The address to show a picture from. Fails for one that is missing or cannot be fetched. */
export async function loadPicture(path: string): Promise<string> {
  // Of our own server, with the version in the link.
  if (path.startsWith("/api/")) return path;
  if (isHttpUrl(path)) return makePictureUrl(path, await loadWebPicture(path));
  if (path === "") throw new Error("No picture");
  return makePictureUrl(path, await locate(FileStore).read(storedPath(path)));
}
