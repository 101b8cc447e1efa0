import { expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { NoteModel } from "@/model/notes/NoteModel";
import { locate } from "@/platform/locator";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { memoryServices } from "@/storage/testing/memoryServices";
import { TempPageRepo } from "../recognition/TempPageRepo";
import { findLeftNote } from "./findLeftNote";
import type { NoteDocument } from "./NoteDocument";
import { type NoteEditorArgs, NoteEditorViewModel } from "./NoteEditorViewModel";
import { TempNoteRepo } from "./TempNoteRepo";

test("what was being written when the app ended comes back, but not a new note that was stored", async () => {
  const { books, notes } = await memoryServices();
  const { key: bid } = await books.addNew(new BookModel("Emma"));
  const note = await notes.addNew(new NoteModel({ bid }));
  const temp = locate(TempNoteRepo);
  await temp.save(note, note.value);
  const left = (await findLeftNote())!;
  expect(left.note?.key).toBe(note.key);
  // Nobody has said where in the book it belongs.
  expect(new NoteEditorViewModel(left).state.position).toMatchObject({ start: null, end: null });
  await temp.save(note, null);
  expect(await findLeftNote()).toBeNull();
});

test("a photographed page comes back with the note that its words belong into, until they are there", async () => {
  const { books, notes } = await memoryServices();
  const { key: bid } = await books.addNew(new BookModel("Emma"));
  const note = await notes.addNew(new NoteModel({ bid }));
  const [temp, pages] = [locate(TempNoteRepo), locate(TempPageRepo)];
  const found = async () => {
    const { draft, photographed } = (await findLeftNote()) ?? {};
    return [draft?.key, await photographed?.picture.text(), photographed?.isCut];
  };
  await pages.save(bid, { picture: new Blob(["photo"]), isCut: false });
  expect(await found()).toEqual([undefined, "photo", false]);
  await temp.save(note, note.value, true);
  await pages.save(bid, { picture: new Blob(["part"]), isCut: true });
  expect(await found()).toEqual([note.key, "part", true]);
  // Reading it may have ended the app.
  expect(await found()).toEqual([note.key, "part", false]);
  await temp.save(note, note.value);
  expect(await found()).toEqual([note.key, undefined, undefined]);
});

const picked = expect.stringMatching(/notes\/note_\d+\.jpg$/);
const words = (text: string) => JSON.stringify([{ insert: `${text}\n` }]);

/** A note that the reader goes on writing, with a picture of his own, until the app ends. */
async function leaveNote() {
  const { books, notes } = await memoryServices();
  const book = await books.addNew(new BookModel("Emma"));
  const first = {
    bid: book.key,
    contentQuill: words("Old"),
    page: 10,
    images: ["seen.jpg", "taken out.jpg"],
  };
  const { key } = await notes.addNew(new NoteModel(first));
  const stored = async () => (await notes.get(key))!.value;
  const open = async (args: NoteEditorArgs, text?: string) => {
    const editor = new NoteEditorViewModel(args);
    const content = text ? words(text) : editor.content;
    editor.document = { isEmpty: false, hasChanged: text !== undefined, content } as NoteDocument;
    return editor;
  };
  const editor = await open({ book, note: (await notes.get(key))! }, "Old, and longer");
  await editor.addImage(new Blob(["picked"]));
  editor.removeImage(1);
  await editor.keep();
  return {
    editor,
    stored,
    change: notes.change.bind(notes, key),
    goOn: async () => open((await findLeftNote())!),
  };
}

test.each([
  ["", 20, ["seen.jpg", picked, "arrived.jpg"]],
  // It doesn't say what the reader has changed.
  [" of an older version", 10, ["seen.jpg", picked, "taken out.jpg", "arrived.jpg"]],
])("a left note%s keeps what another device did meanwhile", async (age, page, images) => {
  const { stored, change, goOn } = await leaveNote();
  if (age) {
    const preferences = locate(PreferencesRepo);
    const { before, ...draft } = JSON.parse((await preferences.getString("temp_note_value"))!);
    await preferences.setString("temp_note_value", JSON.stringify(draft));
  }
  await change((note) => {
    note.page = 20;
    note.images.push("arrived.jpg");
  });
  expect(await (await goOn()).save()).toBe(true);
  expect(await stored()).toMatchObject({ contentQuill: words("Old, and longer"), page, images });
});

test("a picture is in the note once, also when the app ends just after storing it", async () => {
  const { editor, stored, goOn } = await leaveNote();
  vi.spyOn(locate(TempNoteRepo), "clear").mockRejectedValueOnce(new Error("The app has ended"));
  vi.spyOn(console, "error").mockReturnValueOnce();
  await editor.save();
  const { images } = await stored();
  await (await goOn()).save();
  expect([images.length, (await stored()).images]).toEqual([2, images]);
});
