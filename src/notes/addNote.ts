import { faImage, faKeyboard } from "@fortawesome/free-regular-svg-icons";
import { faCamera, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { BookEntry } from "@/model/books/BookEntry";
import type { NoteAddMethod } from "@/model/settings/settingsOptions";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { translate } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
// Not loaded when it is wanted: Safari opens no picker once a tap has waited for a module.
import { chooseWords, photographPage } from "./recognition/readPhotographedPage";
import type { PhotographedPage } from "./recognition/TempPageRepo";

export const noteAddIcons: Record<NoteAddMethod, IconDefinition> = {
  inputYourself: faKeyboard,
  ocrFromCamera: faCamera,
  ocrFromGallery: faImage,
};

/** Lets the reader write a note on a book, or begin it with words of a photographed page. */
export async function addNote(book: BookEntry): Promise<void> {
  const method = await chooseAddMethod(locate(SettingsBloc).settings.noteAddMethods);
  if (!method) return;
  if (method === "inputYourself") return void pushPage("note_edit", { book });
  const page = await photographPage(sourceOf(method));
  if (page) await addNoteFromPage(book, page);
}

/** Begins a note with words of a photographed page. */
export async function addNoteFromPage(book: BookEntry, page: PhotographedPage): Promise<void> {
  const initialText = await chooseWords(book, page);
  if (initialText) void pushPage("note_edit", { book, initialText });
}

/** A page whose words go into a note that is being written. */
export async function photographForNote(): Promise<PhotographedPage | undefined> {
  const method = await chooseAddMethod(["ocrFromCamera", "ocrFromGallery"]);
  return method && photographPage(sourceOf(method));
}

const sourceOf = (method: NoteAddMethod) => (method === "ocrFromCamera" ? "camera" : "gallery");

async function chooseAddMethod(methods: readonly NoteAddMethod[]): Promise<NoteAddMethod | undefined> {
  // What a newer version has stored may not be known here.
  const known = methods.filter((method) => method in noteAddIcons);
  if (known.length === 1) return known[0];
  return showListPickerSheet({
    title: translate("notes.add"),
    options: known.map((value) => ({
      value,
      title: translate(`notes.${value}`),
      icon: noteAddIcons[value],
    })),
  });
}
