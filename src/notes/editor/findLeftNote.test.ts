import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { NoteModel } from "@/model/notes/NoteModel";
import { locate } from "@/platform/locator";
import { memoryServices } from "@/storage/testing/memoryServices";
import { TempPageRepo } from "../recognition/TempPageRepo";
import { findLeftNote } from "./findLeftNote";
import { NoteEditorViewModel } from "./NoteEditorViewModel";
import { TempNoteRepo } from "./TempNoteRepo";

test("what was being written when the app ended comes back, but not a new note that was stored", async () => {
  const { books, notes } = await memoryServices();
  const { key: bid } = await books.addNew(new BookModel("Emma"));
  const note = await notes.addNew(new NoteModel({ bid }));
  const temp = locate(TempNoteRepo);
  await temp.save(note, false);
  const left = (await findLeftNote())!;
  expect(left.note?.key).toBe(note.key);
  // Nobody has said where in the book it belongs.
  expect(new NoteEditorViewModel(left).state.position).toMatchObject({ start: null, end: null });
  await temp.save(note, true);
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
  await temp.save(note, false, true);
  await pages.save(bid, { picture: new Blob(["part"]), isCut: true });
  expect(await found()).toEqual([note.key, "part", true]);
  // Reading it may have ended the app.
  expect(await found()).toEqual([note.key, "part", false]);
  await temp.save(note, false);
  expect(await found()).toEqual([note.key, undefined, undefined]);
});
