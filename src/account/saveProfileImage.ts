import { FileCloud } from "@/cloud/FileCloud";
import { locate } from "@/platform/locator";

const PATH = "profile_image.jpg";

/** Stores the reader's picture with his account, and gives its link. */
export async function saveProfileImage(picture: Blob): Promise<string> {
  await locate(FileCloud).put(PATH, picture);
  // By the time, browsers know the new one from the old.
  return `/api/files/${PATH}?v=${Date.now()}`;
}
