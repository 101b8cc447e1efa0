import { documentsPath, type FileStore } from "@/platform/FileStore";
import { uniqueFileName } from "@/platform/uniqueFileName";
import { removeLocalImage } from "@/storage/removeLocalImage";
import type { BookFormState } from "./BookFormState";

/** Makes the file of a cover that the reader picked, and takes it away again when no book was saved with it. */
export async function withStoredCover<R>(
  files: FileStore,
  form: BookFormState,
  save: (form: BookFormState) => Promise<R>,
): Promise<R> {
  if (!form.pickedImage) return save(form);
  const image = `verolind_data/images/books/${uniqueFileName("book", extensionOf(form.pickedImage))}`;
  await files.write(`${documentsPath}/${image}`, form.pickedImage);
  let saved: R | undefined;
  try {
    saved = await save({ ...form, image, pickedImage: null });
    return saved;
  } finally {
    if (!saved) await removeLocalImage(files, image);
  }
}

const extensionOf = ({ type }: Blob) => (type === "image/png" ? "png" : "jpg");
