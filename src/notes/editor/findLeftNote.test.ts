import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { NoteModel } from "@/model/notes/NoteModel";
import { locate } from "@/platform/locator";
import { memoryServices } from "@/storage/memoryServices";
import { findLeftNote } from "./findLeftNote";
import { TempNoteRepo } from "./TempNoteRepo";

test("what was being written when the app ended comes back, but not a new note that was stored", async () => {
  const { books, notes } = await memoryServices();
  const { key: bid } = await books.addNew(new BookModel("Emma"));
  const note = await notes.addNew(new NoteModel({ bid }));
  const temp = locate(TempNoteRepo);
  await temp.save(note, false);
  expect((await findLeftNote())?.note?.key).toBe(note.key);
  await temp.save(note, true);
  expect(await findLeftNote()).toBeNull();
});
