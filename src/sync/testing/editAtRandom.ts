import { recountBook } from "@/books/form/recountBook";
import { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { NoteModel } from "@/model/notes/NoteModel";
import { storedPath } from "@/platform/FileStore";
import type { TestDevice } from "./TestDevice";

type Edit = () => Promise<unknown>;

const DAY = 24 * 3_600_000;
const TAGS = ["#a", "#b", "#c"];
const LENGTHS = [
  { pageType: "PERCENT", totalPage: 100 } as const,
  ...[0, 100, 200, 300].map((totalPage) => ({ pageType: "PAGE", totalPage }) as const),
];

/** One thing that a reader does to his shelf. */
export async function editAtRandom(device: TestDevice, now: number): Promise<void> {
  const { world, app } = device;
  const { random } = world;
  const book = random.pick(await app.books.find());
  const note = random.pick(await app.notes.find());
  const collection = random.pick(await app.collections.find());
  const edits: Edit[] = [
    () => app.books.addNew(new BookModel(`Book ${now}`, { tags: "#a" }), { key: world.newKey("b") }),
    () => app.collections.addNew(new CollectionModel(`C ${now}`), { key: world.newKey("c") }),
  ];
  if (book) {
    const change = (edit: (book: BookModel) => void) => app.changeBookWithNotes.call(book.key, edit);
    const reading = random.pick(book.value.reads);
    edits.push(
      () => change((value) => Object.assign(value, { title: `Title ${device.name} ${now}` })),
      () =>
        change((value) => begin(value, random.chance(0.3) ? now - random.pick([1, 30, 900])! * DAY : now)),
      () => change((value) => void value.purchases.push(new PurchaseModel({ memo: device.name, from: "" }))),
      () => change((value) => Object.assign(value, { tags: `${value.tags} ${random.pick(TAGS)}` })),
      () => {
        world.recounted.push(book.key);
        return change((value) => recountBook(value, random.pick(LENGTHS)!));
      },
      () => writeNote(device, book.key, book.value, reading, now),
    );
    if (random.chance(0.2))
      edits.push(() => {
        world.forgetSessions(book.key);
        return app.deleteBook.call(book);
      });
    if (collection)
      edits.push(() =>
        change((value) =>
          Object.assign(value, { collectionKeys: [...new Set([...value.collectionKeys, collection.key])] }),
        ),
      );
    if (reading) edits.push(...editsOfReading(device, book.key, reading, now));
  }
  if (note) {
    edits.push(() => app.notes.change(note.key, (value) => Object.assign(value, { like: !value.like })));
    const page = random.pick([20, 40, 60])!;
    edits.push(() => app.notes.change(note.key, (value) => Object.assign(value, { page, pageEnd: page })));
    edits.push(() => app.deleteNote.call(note));
  }
  if (collection && random.chance(0.5)) edits.push(() => app.deleteCollection.call(collection));
  if (random.chance(0.1)) edits.push(() => app.removeTag.call(random.pick(TAGS)!));
  await random.pick(edits)!();
}

/** A reading of long ago can be entered late. */
function begin(book: BookModel, start: number): void {
  book.newRead("READING", start);
  book.curPage = 0;
}

async function writeNote(
  { app, world, files, name }: TestDevice,
  bid: string,
  book: BookModel,
  reading: ReadRecordModel | undefined,
  now: number,
): Promise<void> {
  const path = `verolind_data/images/notes/${now}.jpg`;
  const images = world.random.chance(0.3) ? [path] : [];
  for (const image of images) await files.write(storedPath(image), image);
  const { pageType, totalPage } = book;
  const note = new NoteModel({ bid, images, readNth: reading?.nth ?? 0, page: 10, pageType, totalPage });
  note.type = reading ? "THOUGHT" : "QUESTION";
  note.contentQuill = JSON.stringify([{ insert: `${name} ${now}\n` }]);
  await app.notes.save(new KeyedRecord(world.newKey("n"), note));
}

function editsOfReading(device: TestDevice, bookKey: string, reading: ReadRecordModel, now: number): Edit[] {
  const { app, world } = device;
  const change = (edit: (read: ReadRecordModel, book: BookModel) => void) =>
    app.changeBookWithNotes.call(bookKey, (book) => {
      const read = book.readingByNumber(reading.nth);
      if (read) edit(read, book);
      book.refreshDerivedFields();
    });
  const read = (edit: (read: ReadRecordModel, book: BookModel) => void) =>
    app.changeReadings.call(bookKey, (book) => {
      const read = book.readingByNumber(reading.nth);
      if (read) edit(read, book);
      return { reason: "session" };
    });
  const log = async () => {
    const session = new ReadTimerLogModel({ elapsedSec: 60 });
    await read((read, book) => {
      read.readTimerList.push(session);
      read.pageLogList.push(new PageLogModel({ page: (now / 1000) % 100 }));
      read.followPageLogs(book);
    });
    world.logged.push({ book: bookKey, reading: reading.createdAt, session: session.createdAt });
  };
  const ending = { star: 3, comment: device.name };
  const edits = [
    log,
    log,
    log,
    () => change((read) => Object.assign(read, { start: read.start + world.random.pick([1, -DAY])! })),
    () => read((read, book) => read.status === "READING" && read.finish(book, ending, true)),
    () => read((read, book) => read.status === "READING" && read.giveUp(book, ending, true)),
    () => change((read, book) => read.end > 0 && read.reopen(book)),
  ];
  if (world.random.chance(0.3))
    edits.push(() => {
      world.forgetSessions(bookKey, reading.createdAt);
      return app.deleteReading.call(bookKey, reading.nth);
    });
  return edits;
}
