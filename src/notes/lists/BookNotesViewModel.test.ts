import { afterEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { NoteModel } from "@/model/notes/NoteModel";
import { plainTextContent } from "@/model/notes/noteContent";
import { memoryServices } from "@/storage/testing/memoryServices";
import { BookNotesViewModel } from "./BookNotesViewModel";
import { NoteSearch } from "./NoteSearch";

const shown = (list: { state: { entries: readonly { key: string }[] } }) =>
  list.state.entries.map(({ key }) => key).join(" ");

const running: { dispose(): void }[] = [];
afterEach(() => {
  for (const each of running.splice(0)) each.dispose();
});

test("on a book's page, what was just written stands apart until the order changes", async () => {
  const { books, notes: repo } = await memoryServices();
  await books.addNew(new BookModel("Emma"), { key: "b" });
  const write = (key: string, page: number, bid = "b") =>
    repo.addNew(new NoteModel({ bid, page, createdAt: 1000 + page }), { key });
  await write("first", 30);
  await write("second", 10);

  const notes = new BookNotesViewModel("b", "PAGE_ASC");
  running.push(notes);
  notes.start();
  await expect.poll(() => shown(notes.all)).toBe("second first");
  await write("new", 20);
  await write("other", 5, "other book");
  await expect.poll(() => shown(notes.fresh)).toBe("new");
  await expect.poll(() => notes.all.state.count).toBe(3);

  notes.sortBy("PAGE_DESC");
  await expect.poll(() => shown(notes.all)).toBe("first new second");
  await expect.poll(() => shown(notes.fresh)).toBe("");
});

test("notes are found by their words, not by how they are stored", async () => {
  const { notes: repo } = await memoryServices();
  const write = (key: string, text: string, type: "THOUGHT" | "SUMMARY") =>
    repo.addNew(new NoteModel({ contentQuill: plainTextContent(text), type }), { key });
  await write("a", "Badly done, Emma!", "THOUGHT");
  await write("b", "Box Hill", "SUMMARY");

  const search = new NoteSearch();
  running.push(search);
  search.start();
  await expect.poll(() => search.notes.state.count).toBe(2);
  search.typed.find("insert");
  await vi.waitFor(() =>
    expect(search.notes.state).toMatchObject({ count: 0, entries: [], status: "loaded" }),
  );
  search.typed.find("EMMA");
  await expect.poll(() => shown(search.notes)).toBe("a");
  search.filter(["SUMMARY"]);
  await expect.poll(() => shown(search.notes)).toBe("");
  expect(search.emptyReason()).toBe("filtered");
});
