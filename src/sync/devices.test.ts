import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { recountBook } from "@/books/form/recountBook";
import { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { NoteModel } from "@/model/notes/NoteModel";
import { storedPath } from "@/platform/FileStore";
import { MergeDatabaseUseCase } from "@/storage/copies/MergeDatabaseUseCase";
import { ImportBookSaver } from "@/transfer/import/ImportBookSaver";
import { TestDevice } from "./testing/TestDevice";
import { TestWorld } from "./testing/TestWorld";

/**
 * More runs find what a few don't: `RUNS=2000 npx vitest run src/sync/devices.test.ts`. One that fails plays again exactly,
 * with `FIRST=1234 RUNS=1`.
 */
const RUNS = Number(process.env.RUNS ?? 30);
const FIRST = Number(process.env.FIRST ?? 0);
const STEPS = 60;
const HOUR = 3_600_000;

beforeEach(() => {
  vi.spyOn(console, "error").mockImplementation(() => {});
});

afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
});

/** What readers and operators do rarely, and what concerns many books at once. */
function largeSteps(device: TestDevice, copies: Blob[], saved: (() => void)[]): (() => Promise<unknown>)[] {
  const { random, cloud } = device.world;
  return [
    () =>
      device.use(() => {
        const titles = ["Emma", "Dune", "Walden", "Ulysses"].filter(() => random.chance(0.6));
        return new ImportBookSaver("overwrite").save(titles.map((title) => ({ title, fields: {} })));
      }),
    async () => copies.push(await device.copyDatabase()),
    async () => {
      const copy = random.pick(copies);
      const choices = { overwriteRecords: random.chance(0.5), overwriteSettings: false };
      if (copy) await device.use(() => new MergeDatabaseUseCase().call(copy, choices));
    },
    async () => {
      const copy = random.pick(copies);
      if (copy) await device.restore(copy);
    },
    () => device.tidyUp(),
    () => device.signInAgain(),
    async () => {
      cloud.isFull = !cloud.isFull;
    },
    async () => saved.push(cloud.save()),
    async () => {
      const earlier = random.pick(saved);
      if (earlier) device.world.putServerBack(earlier);
    },
  ];
}

test("whatever befalls devices, an account and its server, all end with the same books and notes", {
  timeout: 10_000 * RUNS,
}, async () => {
  for (let run = FIRST; run < FIRST + RUNS; run++) {
    const world = new TestWorld(run);
    const { random } = world;
    const devices: TestDevice[] = [];
    for (const name of ["phone", "tablet", "computer"]) {
      const clockAhead = random.chance(0.3) ? random.pick([-30, -10, 20])! * HOUR : 0;
      const device = await new TestDevice(name, world, clockAhead).start();
      for (let edit = 0; edit < 3; edit++) await device.edit();
      await device.signIn();
      devices.push(device);
    }
    const [copies, saved]: [Blob[], (() => void)[]] = [[], []];
    for (let step = 0; step < STEPS; step++) {
      const device = await random.pick(devices)!.start();
      if (random.chance(0.1)) await random.pick(largeSteps(device, copies, saved))!();
      else if (random.chance(0.6)) await device.edit();
      else await device.sync();
    }
    world.calmDown();
    for (let round = 0; round < 14; round++)
      for (const device of devices) await (await device.start()).sync();

    const what = `run ${run}`;
    const contents = await Promise.all(devices.map((device) => device.content()));
    for (const content of contents.slice(1)) expect.soft(content, what).toEqual(contents[0]);
    expect.soft(contents[0]!.missing, what).toEqual([]);
    const { books, notes } = contents[0]!;
    // A note whose book was replaced belongs to nothing.
    const lost = [...world.confirmed].filter(([key, book]) =>
      key === book ? !(key in books) : book in books && !(key in notes),
    );
    expect.soft(lost, what).toEqual([]);
    expect.soft(world.cloud.returned, what).toEqual([]);
    if (!world.wasRestored) expect.soft(await devices[0]!.lostSessions(), what).toEqual([]);
    expect.soft(await Promise.all(devices.map((device) => device.waiting())), what).toEqual([0, 0, 0]);
    for (const device of devices) await device.discard();
  }
});

/** A phone and a tablet, in a world without troubles. */
async function openTwo() {
  const world = new TestWorld(0);
  world.calmDown();
  const phone = await new TestDevice("phone", world).start();
  const tablet = await new TestDevice("tablet", world).start();
  return { phone, tablet };
}

async function meet(...devices: TestDevice[]): Promise<void> {
  for (const device of devices)
    await device.use(
      ({ download }) => download.call(),
      ({ apply }) => apply.call(),
      ({ upload }) => upload.call(),
    );
}

test("what waits to be sent stays above what others have sent", async () => {
  const { phone, tablet } = await openTwo();
  const name = (title: string) => (app: TestDevice["app"]) =>
    app.books.change("b", (book) => void Object.assign(book, { title }));
  await phone.use(({ books }) => books.addNew(new BookModel("Emma"), { key: "b" }));
  await meet(phone, tablet);
  await tablet.use(name("Of the tablet"), ({ upload }) => upload.call());
  await phone.use(
    name("Of the phone"),
    ({ download }) => download.call(),
    ({ apply }) => apply.call(),
  );
  expect((await phone.app.books.get("b"))?.value.title).toBe("Of the phone");
});

test("a reading takes no notes with it that its device never had", async () => {
  const { phone, tablet } = await openTwo();
  await phone.use(({ books }) => books.addNew(new BookModel("Emma", { totalPage: 300 }), { key: "b" }));
  await meet(phone, tablet);
  await phone.use(
    ({ changeBookWithNotes }) => changeBookWithNotes.call("b", (book) => void book.newRead("READING")),
    ({ deleteReading }) => deleteReading.call("b", 1),
  );
  await tablet.use(({ notes }) => notes.addNew(new NoteModel({ bid: "b" }), { key: "n" }));
  await meet(tablet, phone, tablet);
  for (const { app } of [phone, tablet]) expect((await app.notes.get("n"))?.value.readNth).toBe(0);
});

test.each([
  { changes: "are of late" },
  { changes: "are so old that no device keeps them any more", ago: 40 * 24 * HOUR },
  { changes: "lie in a database that the server has lost", isTidy: true },
  { changes: "lie in a lost database, after which another one came", isTidy: true, isRenewed: true },
])(
  "a server that was put back gets books and covers again whose changes $changes",
  async ({ ago, isTidy, isRenewed }) => {
    const world = new TestWorld(0);
    world.calmDown();
    const follow = async (device: TestDevice) => {
      for (let round = 0; round < 10; round++) await (await device.start()).sync();
    };
    const join = async (name: string, clockAhead?: number) => {
      const device = await new TestDevice(name, world, clockAhead).start();
      await device.signIn();
      await follow(device);
      return device;
    };
    const phone = await join("phone", ago);
    const putBack = world.cloud.save();
    const coverOf = (title: string) => `verolind_data/images/books/${title}.jpg`;
    for (const title of ["Dune", "Emma"]) {
      await phone.files.write(storedPath(coverOf(title)), title);
      await phone.use(({ books }) => books.addNew(new BookModel(title, { image: coverOf(title) })));
      await follow(phone);
    }
    if (isTidy) await phone.tidyUp();
    putBack();
    // Older apps told nothing of it.
    delete world.cloud.document!.replaced_db_versions;
    if (isRenewed) await (await join("computer")).tidyUp();
    await follow(phone);
    const tablet = await join("tablet");
    const books = (await tablet.app.books.find()).map(({ value }) => value.title);
    const covers = await tablet.files.filesBelow(storedPath("verolind_data/images/books"));
    expect([books.sort(), covers.length]).toEqual([["Dune", "Emma"], 2]);
  },
);

test.each([
  { deleted: 1, noted: [1, 2, 3] },
  { deleted: 2, noted: [1, 2, 3] },
  { deleted: 3, noted: [1, 2, 3] },
  { deleted: 2, noted: [1, 3] },
])(
  "of readings that came with an old list, all made at one time, the deleted one takes its notes, and all others keep theirs: $deleted of $noted",
  async ({ deleted, noted }) => {
    const { phone, tablet } = await openTwo();
    const reads = (["DONE", "GIVE_UP", "READING"] as const).map(
      (status, index) => new ReadRecordModel({ nth: index + 1, status, createdAt: 1 }),
    );
    await phone.use(({ books }) => books.addNew(new BookModel("Emma", { reads }), { key: "b" }));
    for (const readNth of noted)
      await phone.use(({ notes }) =>
        notes.addNew(new NoteModel({ bid: "b", readNth }), { key: reads[readNth - 1]!.status }),
      );
    await meet(phone, tablet);
    await phone.restart();
    await phone.use(({ deleteReading }) => deleteReading.call("b", deleted));
    await meet(phone, tablet);
    const left = noted.filter((nth) => nth !== deleted).map((nth) => reads[nth - 1]!.status);
    for (const { app } of [phone, tablet]) {
      const { value } = (await app.books.get("b"))!;
      const notes = await app.notes.find();
      expect(notes.map(({ key }) => key).sort()).toEqual(left.sort());
      for (const { key, value: note } of notes) expect(value.readingByNumber(note.readNth)!.status).toBe(key);
    }
  },
);

test("a session of a book that is read for years travels without all the others, which stay", async () => {
  const { phone, tablet } = await openTwo();
  const days = Array.from({ length: 1000 }, (_, day) => 1 + day * 24 * HOUR);
  const read = new ReadRecordModel({
    status: "READING",
    start: 1,
    pageLogList: days.map((createdAt, day) => new PageLogModel({ createdAt, page: day })),
    readTimerList: days.map((createdAt) => new ReadTimerLogModel({ createdAt, elapsedSec: 60 })),
  });
  await phone.use(({ books }) =>
    books.addNew(new BookModel("Bible", { totalPage: 4000, reads: [read] }), { key: "b" }),
  );
  await meet(phone, tablet);
  const change = (edit: (read: ReadRecordModel, book: BookModel) => void) => (app: TestDevice["app"]) =>
    app.books.change("b", (book) => edit(book.reads[0]!, book));
  await phone.restart();
  await phone.use(
    change((read, book) => {
      read.pageLogList.push(new PageLogModel({ page: 3100 }));
      read.followPageLogs(book);
    }),
    change((read) => void read.readTimerList.shift()),
  );
  await tablet.restart();
  await tablet.use(change((read) => Object.assign(read.readTimerList[7]!, { elapsedSec: 90 })));
  await meet(phone, tablet, phone);
  const sizes = phone.world.cloud.taken.map((taken) => JSON.stringify(taken).length);
  expect(Math.max(...sizes.slice(1))).toBeLessThan(5000);
  const [here, there] = await Promise.all([phone, tablet].map((device) => device.content()));
  expect(there).toEqual(here);
  const [{ page, page_log_list: pages, read_timer_list: timers }] = here!.books.b.reads;
  expect([page, pages.length, timers.length, timers[6].elapsed_sec]).toEqual([3100, 1001, 999, 90]);
});

test("a note stays with its reading when a list brings in an earlier one elsewhere", async () => {
  const { phone, tablet } = await openTwo();
  const finished = (year: number) => {
    const [start, end] = [Date.UTC(year, 1, 1), Date.UTC(year, 1, 9)];
    return new ReadRecordModel({ status: "DONE", start, end, createdAt: start });
  };
  const emma = new BookModel("Emma", { reads: [finished(2024), finished(2025)] });
  emma.settleReads();
  await phone.use(({ books }) => books.addNew(emma, { key: "b" }));
  await meet(phone, tablet);
  await tablet.use(({ notes }) => notes.save(new KeyedRecord("n", new NoteModel({ bid: "b", readNth: 2 }))));
  await phone.restart();
  await phone.use(() =>
    new ImportBookSaver("overwrite").save([{ title: "Emma", fields: { reads: [finished(2020)] } }]),
  );
  await meet(phone, tablet, phone);
  for (const { app } of [phone, tablet]) expect((await app.notes.get("n"))?.value.readNth).toBe(3);
});

const goOverToPercent = ({ changeBookWithNotes }: TestDevice["app"]) =>
  changeBookWithNotes.call("b", (book) => recountBook(book, { pageType: "PERCENT", totalPage: 100 }));
const writeNote = ({ notes }: TestDevice["app"]) =>
  notes.addNew(new NoteModel({ bid: "b", readNth: 1, page: 30, totalPage: 300 }), { key: "n" });
const moveNote = ({ notes }: TestDevice["app"]) =>
  notes.change("n", (note) => Object.assign(note, { page: 60, pageEnd: 60 }));
const rename = ({ books }: TestDevice["app"]) =>
  books.change("b", (book) => Object.assign(book, { title: "Emma, a novel" }));

test.each([
  { what: "written", before: [], here: [writeNote], there: [goOverToPercent], page: 10 },
  { what: "moved", before: [writeNote], here: [moveNote], there: [goOverToPercent], page: 20 },
  {
    what: "both, and counted anew",
    before: [],
    here: [writeNote, moveNote, goOverToPercent],
    there: [rename],
    page: 20,
  },
])(
  "a note stands at the same place everywhere, also when a device out of touch has gone over to percent: $what",
  async ({ before, here, there, page }) => {
    for (const isHereFirst of [true, false]) {
      const { phone, tablet } = await openTwo();
      const emma = new BookModel("Emma", { totalPage: 300 });
      emma.newRead("READING");
      await phone.use(({ books }) => books.addNew(emma, { key: "b" }), ...before);
      await meet(phone, tablet);
      await phone.use(...here);
      await tablet.use(...there);
      const [first, second] = isHereFirst ? [phone, tablet] : [tablet, phone];
      await meet(first, second, first);
      for (const { app } of [phone, tablet])
        expect((await app.notes.get("n"))?.value).toMatchObject({ page, pageType: "PERCENT" });
    }
  },
);

test("what was bought while a book was deleted elsewhere is there on all devices when the book comes back", async () => {
  const { phone, tablet } = await openTwo();
  const emma = () => new KeyedRecord("b", new BookModel("Emma", { createdAt: 1 }));
  await phone.use(({ books }) => books.save(emma()));
  await meet(phone, tablet);
  await phone.use(({ books }) => books.change("b", (book) => void book.purchases.push(new PurchaseModel())));
  await tablet.use(async ({ books, deleteBook }) => deleteBook.call((await books.get("b"))!));
  await meet(tablet, phone, tablet);
  await tablet.use(({ books }) => books.save(emma()));
  await meet(tablet, phone, tablet);
  for (const device of [phone, tablet]) {
    await device.use(({ apply }) => apply.applyPendingDownloadedDeltas());
    expect((await device.app.books.get("b"))?.value.purchases).toHaveLength(1);
  }
});

test("a note that is deleted elsewhere leaves its pictures to whoever is writing on", async () => {
  const { phone, tablet } = await openTwo();
  const images = ["drawing", "map"].map((name) => `verolind_data/images/notes/${name}.jpg`);
  for (const image of images) await phone.files.write(storedPath(image), "picture");
  await phone.use(({ notes }) => notes.addNew(new NoteModel({ images }), { key: "n" }));
  await meet(phone, tablet);
  const { value } = (await phone.app.notes.get("n"))!;
  const written = new NoteModel({ ...value, images: [images[0]!] });
  await phone.use(({ draft }) => draft.save(new KeyedRecord("n", written), value));
  await tablet.use(async ({ notes, deleteNote }) => deleteNote.call((await notes.get("n"))!));
  await meet(tablet, phone);
  const isThere = await Promise.all(images.map((image) => phone.files.exists(storedPath(image))));
  expect(isThere).toEqual([true, false]);
  await phone.use(({ notes }) => notes.save(new KeyedRecord("n", written)));
  await meet(phone, tablet);
  expect((await tablet.app.notes.get("n"))?.value.images).toEqual([images[0]]);
  expect(await tablet.files.exists(storedPath(images[0]!))).toBe(true);
});
