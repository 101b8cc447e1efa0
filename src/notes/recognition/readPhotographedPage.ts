import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { currentAppLanguage } from "@/state/appLanguage";
import { SettingsBloc } from "@/state/SettingsBloc";
import { openImageCropperPage } from "@/ui/crop/openImageCropperPage";
import { pickImageFile } from "@/ui/crop/pickCroppedImage";
import { pushPage } from "@/ui/navigation/navigator";
import { recognitionLanguage } from "./recognitionLanguage";

/** More than any engine needs to read a page. */
const LIMITS = { maxWidth: 2048, maxHeight: 2048 };

/** Lets the reader photograph a page of a book, or pick a photo, and keep some of its words. */
export async function readPhotographedPage(
  book: BookEntry,
  source: "camera" | "gallery",
): Promise<string | undefined> {
  const { ocrCameraType, noteCropBeforeOcr } = locate(SettingsBloc).settings;
  const isSilent = source === "camera" && ocrCameraType === "silentCamera";
  const taken = isSilent ? await pushPage("ocr_camera") : await pickImageFile(source);
  const photo = taken === "otherCamera" ? await pickImageFile("camera") : taken;
  const picture = photo && noteCropBeforeOcr ? await openImageCropperPage(photo, LIMITS) : photo;
  if (!picture) return undefined;
  const language = recognitionLanguage(book.value, currentAppLanguage());
  return pushPage("ocr", { picture, language });
}
