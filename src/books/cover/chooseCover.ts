import { faCamera, faImage, faLink, faMagnifyingGlass } from "@fortawesome/free-solid-svg-icons";
import { makePictureUrl } from "@/platform/pictureUrls";
import { uniqueFileName } from "@/platform/uniqueFileName";
import { isHttpUrl, webLinkIn } from "@/text/links";
import { lookupText, translate } from "@/text/texts";
import { pickCroppedImage } from "@/ui/crop/pickCroppedImage";
import { pushPage } from "@/ui/navigation/navigator";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { showTextInputSheet } from "@/ui/sheets/showTextInputSheet";

interface ChosenCover {
  /** A link, or the path of a file. */
  image: string;
  /** The content of that file, which is made when the book is saved. */
  pickedImage: Blob | null;
}

/** Asks for another cover than the present one of a book; nothing when the reader changes his mind. */
export async function chooseCover(present: string, title: string): Promise<ChosenCover | undefined> {
  const source = await showListPickerSheet({
    title: lookupText("selectTask"),
    options: [
      { value: "search", title: translate("imageFrom.search"), icon: faMagnifyingGlass },
      { value: "url", title: translate("imageFrom.url"), icon: faLink },
      { value: "gallery", title: translate("imageFrom.gallery"), icon: faImage },
      { value: "camera", title: translate("imageFrom.camera"), icon: faCamera },
    ] as const,
  });
  if (!source) return undefined;
  if (source === "search") {
    const image = await pushPage("book_image_search", { query: title });
    return image === undefined ? undefined : { image, pickedImage: null };
  }
  return source === "url" ? enterLink(present) : pickCover(source);
}

async function enterLink(present: string): Promise<ChosenCover | undefined> {
  const text = await showTextInputSheet({
    title: translate("imageFrom.url"),
    keyboard: "url",
    initialText: isHttpUrl(present) ? present : "",
    check: (typed) => (webLinkIn(typed) ? undefined : lookupText("invalidURL")),
  });
  return text === undefined ? undefined : { image: webLinkIn(text), pickedImage: null };
}

async function pickCover(source: "camera" | "gallery"): Promise<ChosenCover | undefined> {
  const pickedImage = await pickCroppedImage(source, { maxWidth: 1024, maxHeight: 1024, firstRatio: 6 / 9 });
  if (!pickedImage) return undefined;
  const image = `verolind_data/images/books/${uniqueFileName("book", "jpg")}`;
  // It can be shown like any other cover before there is a file.
  makePictureUrl(image, pickedImage);
  return { image, pickedImage };
}
