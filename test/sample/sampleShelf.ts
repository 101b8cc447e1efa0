import type { BookEntry } from "@/model/books/BookEntry";
import { BookModel } from "@/model/books/BookModel";
import { BOOK_TYPES } from "@/model/books/BookType";
import { PageLogModel } from "@/model/books/PageLogModel";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { addDays } from "@/model/calendarDays";
import { CollectionModel } from "@/model/groups/CollectionModel";
import { SeriesModel } from "@/model/groups/SeriesModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import { NoteModel } from "@/model/notes/NoteModel";
import { NOTE_TYPES } from "@/model/notes/NoteType";
import { legacyNoteContent, plainTextContent } from "@/model/notes/noteContent";
import { RandomSource } from "./randomSource";
import { sampleName, sampleText, sampleTitle } from "./sampleTexts";

const DAY = 86_400_000;
const YEARS = 6;
const TAGS = "#fiction #travel #history #favourite #bookclub #science #poetry".split(" ");
const COLLECTIONS = ["Summer reading", "To lend", "Best of the year", "With the book club"];
const SERIES = ["Harbour Lights", "The Paper Maps", "Northern Nights"];

export interface SampleShelf {
  books: BookEntry[];
  notes: KeyedRecord<string, NoteModel>[];
  collections: KeyedRecord<string, CollectionModel>[];
  series: KeyedRecord<string, SeriesModel>[];
}

interface SampleSize {
  books: number;
  notes: number;
  /** The day up to which the reader has been reading. */
  now?: Date;
  seed?: number;
  /** Off: nobody has opened a book yet. */
  areBooksRead?: boolean;
}

/** A reader's shelf as it could have grown over six years; the same for the same seed and day. */
export function sampleShelf({
  books,
  notes,
  now = new Date(),
  seed = 1,
  areBooksRead = true,
}: SampleSize): SampleShelf {
  const random = new RandomSource(seed);
  const keyed = <T>(kind: number, values: T[]) =>
    values.map((value, index) => new KeyedRecord(String(1_600_000_000_000_000 + kind * 1e9 + index), value));
  const collections = keyed(
    1,
    COLLECTIONS.map((name) => new CollectionModel(name)),
  );
  const series = keyed(
    2,
    SERIES.map((name) => new SeriesModel(name)),
  );
  const shelf = keyed(
    3,
    Array.from({ length: books }, () => sampleBook(random, now, { collections, series, areBooksRead })),
  );
  const written = Array.from({ length: notes }, () => sampleNote(random, now, random.pick(shelf)));
  return { books: shelf, notes: keyed(4, written), collections, series };
}

function sampleBook(
  random: RandomSource,
  now: Date,
  groups: Pick<SampleShelf, "collections" | "series"> & { areBooksRead: boolean },
): BookModel {
  const createdAt = now.getTime() - random.between(1, YEARS * 365 * DAY);
  const wishlist = random.chance(0.08);
  const totalPage = random.between(90, 720);
  const inSeries = random.chance(0.1);
  const book = new BookModel(sampleTitle(random), {
    createdAt,
    authors: Array.from({ length: random.chance(0.12) ? 2 : 1 }, () => sampleName(random)),
    translators: random.chance(0.3) ? [sampleName(random)] : [],
    publisher: `${random.pick(["Lantern", "Northwind", "Seven Seas", "Juniper"])} Press`,
    isbn: `979${random.between(1_000_000_000, 9_999_999_999)}`,
    publicationDate: String(random.between(1950, now.getFullYear())),
    description: sampleText(random, 4),
    tags: TAGS.filter(() => random.chance(0.15)).join(" "),
    bookType: random.pick(BOOK_TYPES),
    totalPage,
    realTotalPage: totalPage,
    wishlist,
    collectionKeys: groups.collections.filter(() => random.chance(0.03)).map(({ key }) => key),
    seriesKey: inSeries ? random.pick(groups.series).key : "",
    seriesNumber: inSeries ? random.between(1, 12) : 0,
    purchases: random.chance(0.4) ? [samplePurchase(random, createdAt)] : [],
  });
  if (!wishlist && groups.areBooksRead) addReadings(random, book, now);
  book.updatedAt = Math.min(now.getTime(), book.createdAt + random.between(0, 400 * DAY));
  return book;
}

function samplePurchase(random: RandomSource, purchasedAt: number): PurchaseModel {
  const price = random.between(4, 39) + 0.9;
  return new PurchaseModel({ from: "The corner bookshop", price, currencyCode: "EUR", purchasedAt });
}

/** Most books were read once or twice; a few lie unread, or were left in the middle. */
function addReadings(random: RandomSource, book: BookModel, now: Date): void {
  const readings = random.pick([0, 1, 1, 2, 2, 2, 3]);
  let start = new Date(book.createdAt + random.between(0, 60 * DAY));
  for (let nth = 1; nth <= readings && start < now; nth++) {
    const isLast = nth === readings;
    const status: ReadStatus =
      isLast && random.chance(0.25) ? random.pick(["READING", "PAUSE", "GIVE_UP"]) : "DONE";
    const read = sampleReading(random, book, { nth, status, start, now });
    book.replaceRead(read);
    book.curPage = read.page;
    start = addDays(new Date(read.end || now), random.between(30, 500));
  }
}

function sampleReading(
  random: RandomSource,
  book: BookModel,
  { nth, status, start, now }: { nth: number; status: ReadStatus; start: Date; now: Date },
): ReadRecordModel {
  const { bookType, pageType, totalPage, realTotalPage } = book;
  const read = new ReadRecordModel({
    nth,
    status,
    start: start.getTime(),
    createdAt: start.getTime(),
    bookType,
    pageType,
    totalPage,
    realTotalPage,
  });
  const sittings = random.between(4, 12);
  const lastPage = status === "DONE" ? totalPage : totalPage * random.share();
  let time = start;
  for (let sitting = 1; sitting <= sittings; sitting++) {
    const createdAt = Math.min(time.getTime() + random.between(1, 14 * 3_600_000), now.getTime());
    read.page = Math.round((lastPage * sitting) / sittings);
    read.pageLogList.push(new PageLogModel({ createdAt, pageType, page: read.page }));
    read.readTimerList.push(new ReadTimerLogModel({ createdAt, elapsedSec: random.between(300, 5400) }));
    time = addDays(time, random.between(1, 4));
  }
  if (status !== "DONE" && status !== "GIVE_UP") return read;
  read.end = read.pageLogList.at(-1)!.createdAt;
  read.star = random.between(4, 10) / 2;
  read.comment = random.chance(0.5) ? sampleText(random, 1) : null;
  return read;
}

function sampleNote(random: RandomSource, now: Date, book: BookEntry): NoteModel {
  const contentQuill = plainTextContent(sampleText(random, random.between(1, 5)));
  const createdAt = Math.min(now.getTime(), book.value.createdAt + random.between(0, 300 * DAY));
  return new NoteModel({
    createdAt,
    bid: book.key,
    page: random.between(1, book.value.totalPage),
    contentQuill,
    bookContent: legacyNoteContent(contentQuill),
    like: random.chance(0.1),
    type: random.pick(NOTE_TYPES),
    totalPage: book.value.totalPage,
    readNth: book.value.reads.length > 0 ? 1 : 0,
  });
}
