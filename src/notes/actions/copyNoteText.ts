import type { NoteModel } from "@/model/notes/NoteModel";
import { notePlainText } from "@/model/notes/noteContent";
import { pageRangeText } from "@/model/notes/notePosition";
import { locate } from "@/platform/locator";
import { copyText } from "@/platform/share";
import { SettingsBloc } from "@/state/SettingsBloc";
import { lookupText } from "@/text/texts";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";

/** The words of a note with the book and the place that they are from. */
export function quotedNote(note: NoteModel, withDecimals: boolean): string {
  const { page, pageEnd, pageType, totalPage, book } = note;
  const position = { pageType, total: totalPage, start: page, end: pageEnd };
  const title = book ? `\n- ${book.value.title}` : "";
  const place = page === 0 ? "" : `, ${pageRangeText(position, withDecimals)}`;
  return notePlainText(note.contentQuill).trimEnd() + title + place;
}

export async function copyNoteText(note: NoteModel): Promise<void> {
  const text = quotedNote(note, locate(SettingsBloc).settings.percentWithDecimalPoints);
  if (await tellIfFailing(() => copyText(text))) showSnackMessage(lookupText("copied"));
}
