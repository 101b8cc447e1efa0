import type { FileStore } from "@/platform/FileStore";
import { logError } from "@/platform/log";
import { equals } from "../RecordFilter";
import { removeLocalImage } from "../removeLocalImage";
import type { BookRepo } from "./BookRepo";

/** Removes the file of a cover that its book has no more, unless another book shows it. */
export async function removeUnusedCover(books: BookRepo, files: FileStore, image: string): Promise<void> {
  if (image === "") return;
  try {
    if ((await books.count(equals("image", image))) === 0) await removeLocalImage(files, image);
  } catch (error) {
    // The change to the book is stored, and has not failed.
    logError("A cover that nobody needs could not be removed", error);
  }
}
