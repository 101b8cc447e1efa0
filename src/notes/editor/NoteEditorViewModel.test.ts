import { expect, test } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { NoteCommentModel } from "@/model/notes/NoteCommentModel";
import { NoteModel } from "@/model/notes/NoteModel";
import { locate } from "@/platform/locator";
import { memoryServices } from "@/storage/testing/memoryServices";
import { TempPageRepo } from "../recognition/TempPageRepo";
import { findLeftNote } from "./findLeftNote";
import type { NoteDocument } from "./NoteDocument";
import { NoteEditorViewModel } from "./NoteEditorViewModel";
import { TempNoteRepo } from "./TempNoteRepo";

test("a note that was deleted while it was written comes back with its comments", async () => {
  const { books, notes } = await memoryServices();
  const book = await books.addNew(new BookModel("Emma"));
  const comments = [new NoteCommentModel({ content: "Still true" })];
  const written = new NoteModel({
    bid: book.key,
    readNth: 2,
    contentQuill: '[{"insert":"Old\\n"}]',
    comments,
  });
  const note = await notes.addNew(written);
  const editor = new NoteEditorViewModel({ book, note });
  const content = '[{"insert":"New\\n"}]';
  editor.document = { isEmpty: false, hasChanged: true, content } as NoteDocument;

  await notes.remove(note);
  expect(await editor.save()).toBe(false);
  expect(await editor.save()).toBe(true);
  const [stored] = await notes.find();
  expect(stored!.value).toMatchObject({
    contentQuill: content,
    readNth: 2,
    comments: [{ content: "Still true" }],
  });
  // What rests or leaves the app a moment later keeps no draft of it.
  await editor.keep();
  expect(await locate(TempNoteRepo).load()).toBeNull();
});

test("an empty note is kept only while words are chosen for it", async () => {
  const { books } = await memoryServices();
  const book = await books.addNew(new BookModel("Emma"));
  const editor = new NoteEditorViewModel({ book });
  editor.document = { isEmpty: true, content: "[]" } as NoteDocument;
  await editor.addWords(async () => {
    await locate(TempPageRepo).save(book.key, { picture: new Blob(), isCut: true });
    // The reader looks at another app.
    await editor.keep();
    expect(await findLeftNote()).toMatchObject({ draft: { value: { bid: book.key } }, photographed: {} });
    return undefined;
  });
  expect(await findLeftNote()).toBeNull();
});
