import { expect, test, vi } from "vitest";
import { KeyedRecord } from "@/model/KeyedRecord";
import { NoteModel } from "@/model/notes/NoteModel";
import { locate } from "@/platform/locator";
import { memoryServices } from "@/storage/testing/memoryServices";
import { PictureNotKeptError, SaveNoteUseCase } from "./SaveNoteUseCase";
import { TempNoteRepo } from "./TempNoteRepo";

const folder = "verolind_data/images/notes";

async function writer() {
  const { notes, files } = await memoryServices();
  const temp = locate(TempNoteRepo);
  const write = (name: string) => files.write(`/documents/${folder}/${name}`, name);
  await Promise.all(["kept.jpg", "removed.jpg", "arrived.jpg"].map(write));
  const before = new NoteModel({
    bid: "b",
    page: 3,
    images: ["kept", "dropped", "removed"].map((name) => `${folder}/${name}.jpg`),
  });
  await notes.addNew(new NoteModel(before), { key: "n" });
  const picked = await temp.keepPicture(new Blob(["new"]));
  const written = new NoteModel({
    ...before,
    contentQuill: "[]",
    images: [...before.images.slice(0, 2), picked],
  });
  const pictures = async () =>
    (await files.filesIn(`/documents/${folder}`)).map(({ path }) => path.split("/").at(-1));
  const save = () => locate(SaveNoteUseCase).call(new KeyedRecord("n", written), before);
  return { notes, files, temp, picked, pictures, save };
}

test("a changed note keeps what another device did to it meanwhile, and loses only the pictures taken out", async () => {
  const { notes, files, temp, pictures, save } = await writer();
  await temp.save(new KeyedRecord("n", new NoteModel()), null);
  await notes.change("n", (note) => {
    note.like = true;
    note.page = 8;
    note.images = [note.images[0]!, note.images[2]!, `${folder}/arrived.jpg`];
  });
  expect(await save()).toBe(true);
  const { like, page, contentQuill, images } = (await notes.get("n"))!.value;
  expect({ like, page, contentQuill }).toEqual({ like: true, page: 8, contentQuill: "[]" });
  expect(images).toEqual([
    `${folder}/kept.jpg`,
    expect.stringMatching(/notes\/note_\d+\.jpg$/),
    `${folder}/arrived.jpg`,
  ]);
  expect((await pictures()).sort()).toEqual(images.map((path) => path.split("/").at(-1)).sort());
  expect([await temp.load(), await files.filesIn("/temporary/notes")]).toEqual([null, []]);
});

test("a note that can't be saved stays as it was, with all pictures, until it is tried again", async () => {
  const { notes, files, picked, pictures, save } = await writer();
  const before = await pictures();
  vi.spyOn(console, "error").mockReturnValue();
  vi.spyOn(files, "copy").mockRejectedValueOnce(new Error("no room"));
  await expect(save()).rejects.toThrow(PictureNotKeptError);
  vi.spyOn(notes, "change").mockRejectedValueOnce(new Error("no room"));
  await expect(save()).rejects.toThrow("no room");
  expect([await pictures(), await files.exists(picked)]).toEqual([before, true]);

  await notes.remove((await notes.get("n"))!);
  expect(await save()).toBe(false);
  expect([await pictures(), await files.exists(picked)]).toEqual([before, true]);
});
