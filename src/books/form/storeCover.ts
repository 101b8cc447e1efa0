import { type FileStore, storedPath } from "@/platform/FileStore";
import { logError } from "@/platform/log";
import type { BookRepo } from "@/storage/books/BookRepo";
import { removeUnusedCover } from "@/storage/books/removeUnusedCover";
import type { BookFormState } from "./BookFormState";

/** Makes the file of a cover that the reader picked, and takes it away again when no book was saved with it. */
export async function withStoredCover<R>(
  books: BookRepo,
  files: FileStore,
  { image, pickedImage }: BookFormState,
  save: () => Promise<R>,
): Promise<R> {
  if (!pickedImage) return save();
  await files.write(storedPath(image), pickedImage).catch((error) => {
    logError("applySelectedImage error =", error);
    throw error;
  });
  try {
    return await save();
  } finally {
    await removeUnusedCover(books, files, image);
  }
}
