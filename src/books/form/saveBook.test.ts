import { expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { SeriesModel } from "@/model/groups/SeriesModel";
import type { FieldsOf } from "@/model/mapFields";
import { NoteModel } from "@/model/notes/NoteModel";
import { documentsPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { memoryReading } from "@/reading/testing/memoryReading";
import { FindBookWithSeriesNumberUseCase } from "@/storage/books/FindBookWithSeriesNumberUseCase";
import { GetBookByKeyUseCase } from "@/storage/books/GetBookByKeyUseCase";
import { RemoveTagUseCase, RenameTagUseCase } from "@/storage/names/tagUseCases";
import { type BookFormState, bookFormOf } from "./BookFormState";
import { BookFormViewModel } from "./BookFormViewModel";
import { readStatusForm } from "./ReadStatusFormState";
import { SaveEditedBookUseCase } from "./SaveEditedBookUseCase";
import { SaveNewBookUseCase } from "./SaveNewBookUseCase";

const pickedCover = (name: string) => ({
  image: `verolind_data/images/books/${name}.jpg`,
  pickedImage: new Blob(["picture"]),
});

async function openForms() {
  const app = await memoryReading();
  const { storage } = app;
  const saveNewBook = locate(SaveNewBookUseCase);
  const saveEditedBook = locate(SaveEditedBookUseCase);
  const getBook = locate(GetBookByKeyUseCase);
  const read = async (key: string) => (await getBook.call(key))!;
  return {
    ...app,
    read,

    async add(entered: Partial<BookFormState>): Promise<BookModel> {
      const begun = new BookModel("", { totalPage: 0 });
      const { key } = await saveNewBook.call(begun, { ...bookFormOf(begun), ...entered });
      return (await read(key)).value;
    },

    /** Opens the form of a stored book, and saves it with these changes. */
    async open(key: string) {
      const book = await read(key);
      return (changes: Partial<BookFormState>) =>
        saveEditedBook.call(book, { ...bookFormOf(book.value), ...changes });
    },

    /** A book half read, with a note on either of its readings. */
    async addHalfRead({ totalPage = 300, curPage = 150, ...fields }: FieldsOf<BookModel> = {}) {
      const reading = (nth: number) =>
        new ReadRecordModel({
          nth,
          status: nth === 1 ? "DONE" : "READING",
          totalPage,
          page: curPage,
          pageLogList: [new PageLogModel({ page: curPage })],
        });
      const reads = [reading(1), reading(2)];
      await storage.books.addNew(
        new BookModel("Emma", { totalPage, realTotalPage: totalPage, curPage, reads, ...fields }),
        { key: "b" },
      );
      for (const readNth of [1, 2]) {
        await storage.notes.addNew(new NoteModel({ bid: "b", readNth, page: 150, totalPage: 300 }), {
          key: `n${readNth}`,
        });
      }
    },
  };
}

test("what was entered is there when the form is opened again, whatever the book is counted in", async () => {
  const forms = await openForms();
  const texts = { title: "Emma", isbn: "978", language: "English", publisher: "Murray", description: "A\nB" };
  const people = { authors: ["Jane Austen"], translators: ["A", "B"], illustrators: [], narrators: ["C"] };
  const series = { isSeries: true, seriesName: "Austen", seriesNumber: 2.5 };
  const lengths: Partial<BookFormState>[] = [
    { pageType: "PAGE", pages: 474 },
    { pageType: "PERCENT", pages: 0, bookType: "eBook" },
    { pageType: "EPISODE", pages: 12 },
    { pageType: "TIME", time: 3725, pages: 474, bookType: "audioBook" },
  ];
  for (const length of lengths) {
    const publicationDate = { year: 1815, month: 12, day: 0 };
    const entered = {
      ...texts,
      ...people,
      ...series,
      ...length,
      publicationDate,
      tags: "#a #b",
      wishlist: true,
    };
    const book = await forms.add(entered);
    expect(bookFormOf(book)).toEqual({ ...bookFormOf(new BookModel()), ...entered });
    expect(book).toMatchObject({
      seriesNumber: 2,
      seriesNumberDecimal: 0.5,
      statusList: ["NOT_STARTED"],
      reads: [],
    });
  }
  expect(await forms.storage.series.count()).toBe(1);
});

test("a new book begins with the reading that the reader tells of", async () => {
  const length = { pages: 300 };
  const expected: [ReadStatus, string[], object][] = [
    ["READING", [], { curPage: 0, reads: [{ end: 0, totalPage: 300 }] }],
    ["DONE", ["add", "bookDone"], { curPage: 300, lastReadDoneStar: 4.5, reads: [{ comment: "Good" }] }],
    ["GIVE_UP", ["add"], { curPage: 0, reads: [{ comment: "Good", star: 4.5 }] }],
    ["PAUSE", [], { reads: [{ readPauseList: [{ end: 0 }] }] }],
  ];
  const forms = await openForms();
  for (const [status, events, stored] of expected) {
    const reading = { ...readStatusForm(status), star: 4.5, comment: "Good" };
    const book = await forms.add({ title: status, ...length, reading });
    expect(book).toMatchObject({ ...stored, statusList: [status] });
    expect(forms.events.splice(0)).toEqual(events);
    const [read] = book.reads;
    expect(read!.start).toBeGreaterThan(0);
    if (read!.end) expect(read!.end).toBeGreaterThanOrEqual(read!.start);
  }
});

test("a book half read stays half read in another unit, with its notes; earlier readings keep theirs", async () => {
  const { addHalfRead, open, read, storage } = await openForms();
  await addHalfRead();
  const notes = async () =>
    (await storage.notes.find()).map(({ value }) => [value.pageType, value.page, value.totalPage]);

  await (await open("b"))({ pageType: "PERCENT" });
  const { value } = await read("b");
  expect(value).toMatchObject({ curPage: 50, totalPage: 100, realTotalPage: 300 });
  expect(value.reads).toMatchObject([
    { pageType: "PAGE", page: 150, pageLogList: [{ page: 150 }] },
    { pageType: "PERCENT", page: 50, totalPage: 100, pageLogList: [{ page: 50, pageType: "PERCENT" }] },
  ]);
  expect(await notes()).toEqual([
    ["PAGE", 150, 300],
    ["PERCENT", 50, 100],
  ]);

  await (await open("b"))({ bookType: "audioBook", pageType: "TIME", time: 7200 });
  expect((await read("b")).value.curPage).toBe(3600);
  await (await open("b"))({ bookType: "paperBook", pageType: "PAGE", pages: 320 });
  expect((await read("b")).value.curPage).toBe(160);
  await (await open("b"))({ pages: 400 });
  expect((await read("b")).value).toMatchObject({ curPage: 160, reads: [{}, { page: 160, totalPage: 400 }] });
  expect(await notes()).toEqual([
    ["PAGE", 150, 300],
    ["PAGE", 160, 400],
  ]);
});

test("a page is the same one after a while in percent", async () => {
  const { addHalfRead, open, read } = await openForms();
  await addHalfRead({ totalPage: 199, curPage: 16 });
  await (await open("b"))({ pageType: "PERCENT" });
  await (await open("b"))({ pageType: "PAGE" });
  const { curPage, reads } = (await read("b")).value;
  expect([curPage, reads.at(-1)!.page]).toEqual([16, 16]);
});

test("what changed while the form was open stays, but for what the reader changed in it", async () => {
  const { addHalfRead, open, read, storage } = await openForms();
  await addHalfRead({ collectionKeys: ["c1"], tags: "#a", publisher: "Murray" });
  const save = await open("b");
  await storage.books.change("b", (book) => {
    Object.assign(book, { curPage: 200, collectionKeys: ["c1", "c2"], tags: "#a #b", title: "Emma?" });
  });
  await save({ title: "Emma!", authors: [" Jane Austen ", "", "  "] });
  expect((await read("b")).value).toMatchObject({
    title: "Emma!",
    authors: ["Jane Austen"],
    publisher: "Murray",
    curPage: 200,
    collectionKeys: ["c1", "c2"],
    tags: "#a #b",
  });

  const saveLength = await open("b");
  await storage.books.change("b", (book) => {
    Object.assign(book, { totalPage: 320, realTotalPage: 320 });
  });
  await saveLength({ bookType: "hardCover" });
  expect((await read("b")).value).toMatchObject({
    bookType: "hardCover",
    totalPage: 320,
    realTotalPage: 320,
  });

  await storage.books.delete((await storage.books.get("b"))!, { delta: null });
  expect(await save({ title: "Emma" })).toBeNull();
  expect(await storage.books.count()).toBe(0);
});

test("a save that failed changes nothing, and can be tried again", async () => {
  const { addHalfRead, open, read, storage, files } = await openForms();
  await addHalfRead();
  const save = await open("b");
  const changes = { pageType: "PERCENT", ...pickedCover("1") } as const;

  const write = vi.spyOn(await storage.main.database(), "write").mockRejectedValue(new Error("full"));
  await expect(save(changes)).rejects.toThrow("full");
  write.mockRestore();
  expect((await read("b")).value).toMatchObject({ curPage: 150, image: "" });
  expect(await files.filesBelow(documentsPath)).toEqual([]);

  const saved = await save(changes);
  expect(saved!.value).toMatchObject({ curPage: 50, image: changes.image });
  expect((await storage.notes.get("n2"))!.value.page).toBe(50);
  expect(await files.filesBelow(documentsPath)).toHaveLength(1);
});

test("the file of a cover goes with its last book", async () => {
  const { add, open, storage, files } = await openForms();
  const covers = async () => (await files.filesBelow(documentsPath)).map(({ path }) => path.slice(-5));
  const first = pickedCover("1");
  await add({ title: "Emma", ...first });
  await add({ title: "Emma (copy)", image: first.image });
  const [one, other] = (await storage.books.find()).map(({ key }) => key);
  await (await open(one!))(pickedCover("2"));
  expect(await covers()).toEqual(["1.jpg", "2.jpg"]);
  await (await open(other!))({ image: "https://covers.example/3.jpg" });
  expect(await covers()).toEqual(["2.jpg"]);
  await (await open(one!))({ title: "Emma!" });
  expect(await covers()).toEqual(["2.jpg"]);

  const save = await open(one!);
  await storage.books.delete((await storage.books.get(one!))!, { delta: null });
  expect(await save(pickedCover("4"))).toBeNull();
  expect(await covers()).toEqual(["2.jpg"]);
});

test("a book leaves its series, and takes a number that another book has only knowingly", async () => {
  const forms = await openForms();
  const series = { isSeries: true, seriesName: " Austen ", seriesNumber: 2 };
  const { seriesKey } = await forms.add({ title: "Emma", ...series });
  const find = locate(FindBookWithSeriesNumberUseCase);
  const [emma] = await forms.storage.books.find();
  expect((await find.call(seriesKey, 2, null))!.value.title).toBe("Emma");
  expect(await find.call(seriesKey, 2, emma!.key)).toBeUndefined();
  expect(await find.call(seriesKey, 2.5, null)).toBeUndefined();

  await (await forms.open(emma!.key))({ isSeries: false, seriesName: "", seriesNumber: 0 });
  expect((await forms.read(emma!.key)).value).toMatchObject({ seriesKey: "", seriesNumber: 0, series: null });
});

test("a book stays in its own series when another one has the same name", async () => {
  const forms = await openForms();
  const { series, books } = forms.storage;
  await series.addNew(new SeriesModel("Austen"), { key: "first" });
  await series.addNew(new SeriesModel("Austen"), { key: "own" });
  const inSeries = (seriesNumber: number) => ({ seriesKey: "own", seriesNumber });
  await books.addNew(new BookModel("Emma", inSeries(1)), { key: "emma" });
  await books.addNew(new BookModel("Persuasion", inSeries(1)), { key: "persuasion" });
  await books.addNew(new BookModel("Sanditon", inSeries(3)), { key: "sanditon" });

  const { value: emma } = await forms.read("emma");
  const form = new BookFormViewModel(emma, "emma");
  expect(await form.findSameSeriesNumber()).toBeUndefined();
  form.change({ seriesNumber: 3 });
  expect((await form.findSameSeriesNumber())?.title).toBe("Sanditon");
  await form.save();
  expect((await forms.read("emma")).value).toMatchObject(inSeries(3));
});

test("a collection that was deleted meanwhile is left out of a new book, and a renamed tag follows", async () => {
  const { storage, read } = await openForms();
  await storage.collections.addNew(new CollectionModel("Summer"), { key: "here" });
  const collectionKeys = ["gone", "here"];
  const form = new BookFormViewModel(
    new BookModel("Emma", { totalPage: 300, collectionKeys, tags: "#old #off #other" }),
    null,
  );
  form.start();
  await locate(RenameTagUseCase).call("#new", "#old");
  await locate(RemoveTagUseCase).call("#off");
  const { key } = (await form.save())!;
  expect((await read(key)).value).toMatchObject({ collectionKeys: ["here"], tags: "#new #other" });
});
