import type { BookEntry } from "@/model/books/BookEntry";
import { locate } from "@/platform/locator";
import { currentAppLanguage } from "@/state/appLanguage";
import { SettingsBloc } from "@/state/SettingsBloc";
import { openImageCropperPage } from "@/ui/crop/openImageCropperPage";
import { pickImageFile } from "@/ui/crop/pickCroppedImage";
import { pushPage } from "@/ui/navigation/navigator";
import { recognitionLanguage } from "./recognitionLanguage";
import { type PhotographedPage, TempPageRepo } from "./TempPageRepo";

/** More than any engine needs to read a page. */
const LIMITS = { maxWidth: 2048, maxHeight: 2048 };

/** Lets the reader photograph a page of a book, or pick a photo. */
export async function photographPage(source: "camera" | "gallery"): Promise<PhotographedPage | undefined> {
  const isSilent = source === "camera" && locate(SettingsBloc).settings.ocrCameraType === "silentCamera";
  const taken = isSilent ? await pushPage("ocr_camera") : await pickImageFile(source);
  const picture = taken === "otherCamera" ? await pickImageFile("camera") : taken;
  return picture && { picture, isCut: false };
}

/**
 * Lets the reader keep some of the words of a page. When the app ends before, the next start takes the page up; whoever
 * is given the words keeps them in its place.
 */
export async function chooseWords(book: BookEntry, page: PhotographedPage): Promise<string | undefined> {
  const part = page.isCut ? page.picture : await choosePart(book, page);
  const language = recognitionLanguage(book.value, currentAppLanguage());
  const words = part && (await pushPage("ocr", { picture: part, language }));
  if (!words) await locate(TempPageRepo).clear();
  return words;
}

async function choosePart(
  book: BookEntry,
  { picture, wasLeft = false }: PhotographedPage,
): Promise<Blob | undefined> {
  const pages = locate(TempPageRepo);
  const saved = pages.save(book.key, { picture, isCut: false });
  const isCutting = wasLeft || locate(SettingsBloc).settings.noteCropBeforeOcr;
  const part = isCutting ? await openImageCropperPage(picture, LIMITS) : picture;
  await saved;
  if (part) await pages.save(book.key, { picture: part, isCut: true });
  return part;
}
