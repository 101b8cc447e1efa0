import type { NoteModel } from "@/model/notes/NoteModel";

const WRITTEN = [
  "contentQuill",
  "bookContent",
  "page",
  "pageEnd",
  "type",
  "createdAt",
] as const satisfies (keyof NoteModel)[];

/**
 * Brings what was written since `before` into the note. Nothing else: another device may have changed the rest meanwhile,
 * added pictures or removed some.
 */
export function takeOverWritten(note: NoteModel, before: NoteModel, written: NoteModel): void {
  for (const field of WRITTEN)
    if (written[field] !== before[field]) Object.assign(note, { [field]: written[field] });
  const stay = written.images.filter(
    (image) => !before.images.includes(image) || note.images.includes(image),
  );
  const arrived = note.images.filter((image) => ![...before.images, ...written.images].includes(image));
  note.images = [...stay, ...arrived];
}
