import type { NoteModel } from "@/model/notes/NoteModel";
import { notePlainText } from "@/model/notes/noteContent";
import { pushPage } from "@/ui/navigation/navigator";
import { NoteShareContent } from "./NoteShareContent";
import { NoteShareSettings } from "./NoteShareSettings";
import type { ShareBackground } from "./shareBackgrounds";

/** Lets the reader make a picture of a note. The note brings its book along. */
export function shareNote(note: NoteModel, background: ShareBackground): void {
  void pushPage("share", {
    draw: (look) => <NoteShareContent note={note} look={look} />,
    background,
    settings: <NoteShareSettings />,
    imageSize: ({ noteShareImageSize }) => noteShareImageSize,
    isScaledByHand: ({ noteShareAutoScale }) => !noteShareAutoScale,
    details: { note_length: notePlainText(note.contentQuill).length },
  });
}
