import type { BookModel } from "@/model/books/BookModel";
import { PageLogModel } from "@/model/books/PageLogModel";
import type { PageType } from "@/model/books/PageType";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { ReadPauseModel } from "@/model/books/ReadPauseModel";
import { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { ReadTimerLogModel } from "@/model/books/ReadTimerLogModel";
import { RentalModel } from "@/model/books/RentalModel";
import { rescaleNote } from "@/model/books/rescale";
import { addDays, startOfDate } from "@/model/calendarDays";
import { RandomSource } from "./randomSource";
import { type SampleShelf, sampleShelf } from "./sampleShelf";
import { sampleText } from "./sampleTexts";

interface ReadingHabits {
  books: number;
  notes: number;
  years: number;
  /** How often the reader sits down with a book, on average and for each day. */
  sittings: number;
  now?: Date;
  seed?: number;
}

const MINUTE = 60_000;
/** Pages in an hour. */
const SPEED = 38;

/**
 * The shelf of somebody who has been reading for years, day by day: more on weekends and in the holidays, now and then
 * nothing for a while, mostly in the evening and sometimes past midnight.
 */
export function readingLife({ years, sittings, now = new Date(), ...size }: ReadingHabits): SampleShelf {
  const shelf = sampleShelf({ ...size, now, areBooksRead: false });
  const reader = new SampleReader(new RandomSource((size.seed ?? 1) + 1), shelf, sittings, now);
  const first = addDays(now, -Math.round(years * 365.25));
  for (let day = startOfDate(first); day <= now; day = addDays(day, 1)) reader.spend(day);
  for (const { value } of shelf.books) {
    value.refreshDerivedFields();
    value.refreshNearestReturnDue();
    value.updateLastPurchase();
  }
  const books = new Map(shelf.books.map(({ key, value }) => [key, value]));
  for (const { value: note } of shelf.notes) {
    const book = books.get(note.bid)!;
    rescaleNote(note, book);
    note.readNth = book.reads.length > 0 ? 1 : 0;
  }
  return shelf;
}

class SampleReader {
  private readonly unread: BookModel[];
  private readonly loved: BookModel[] = [];
  private readonly open: { book: BookModel; read: ReadRecordModel }[] = [];
  private silentUntil = new Date(0);

  constructor(
    private readonly random: RandomSource,
    shelf: SampleShelf,
    private readonly sittings: number,
    private readonly now: Date,
  ) {
    this.unread = shelf.books.map(({ value }) => value).filter((book) => !book.wishlist);
    for (const book of this.unread) this.choosePageType(book);
  }

  spend(day: Date): void {
    if (day < this.silentUntil) return;
    if (this.random.chance(0.008)) this.silentUntil = addDays(day, this.random.between(4, 20));
    const isWeekend = day.getDay() % 6 === 0;
    const isHoliday = [6, 11].includes(day.getMonth());
    const expected = this.sittings * (isWeekend ? 1.4 : 0.9) * (isHoliday ? 1.3 : 0.95);
    const chances = Math.ceil(2 * expected);
    const taken = Array.from({ length: chances }, () => this.random.chance(expected / chances));
    // Whoever looks at the shelf finds something on this day, too.
    const isLastDay = day > addDays(this.now, -1);
    const count = isLastDay ? 2 : taken.filter((isTaken) => isTaken).length;
    const sittings = Array.from({ length: count }, () => this.planSitting(day));
    for (const { end, minutes } of sittings.sort((a, b) => a.end - b.end)) this.sitDown(end, minutes);
  }

  private planSitting(day: Date): { end: number; minutes: number } {
    const minutes = this.random.between(8, 75);
    const hour = this.random.chance(0.75) ? this.random.between(19, 23) : this.random.between(7, 18);
    const start = new Date(
      day.getFullYear(),
      day.getMonth(),
      day.getDate(),
      hour,
      this.random.between(0, 59),
    );
    const latest = this.now.getTime() - this.random.between(10, 90) * MINUTE;
    return { end: Math.min(start.getTime() + minutes * MINUTE, latest), minutes };
  }

  private sitDown(end: number, minutes: number): void {
    const beingRead = this.open.filter(({ read }) => read.status === "READING").length;
    const mostOpen = Math.max(3, Math.ceil(this.sittings));
    if (beingRead < 2 || (beingRead < mostOpen && this.random.chance(0.06))) {
      this.begin(new Date(end - minutes * MINUTE));
    }
    const going = this.open.filter(({ read }) => read.status === "READING" || this.random.chance(0.03));
    if (going.length > 0) this.read(this.random.pick(going), end, minutes);
  }

  private begin(start: Date): void {
    const isAgain = this.loved.length > 0 && this.random.chance(0.125);
    const pile = isAgain ? this.loved : this.unread;
    if (pile.length === 0) return;
    const [book] = pile.splice(this.random.between(0, pile.length - 1), 1);
    const createdAt = start.getTime() - this.random.between(1, 60) * 1440 * MINUTE;
    if (!isAgain) this.get(book!, createdAt);
    const { bookType, pageType, totalPage, realTotalPage } = book!;
    const read = new ReadRecordModel({
      nth: book!.reads.length + 1,
      status: "READING",
      start: start.getTime(),
      createdAt: start.getTime(),
      bookType,
      pageType,
      totalPage,
      realTotalPage,
    });
    book!.reads.push(read);
    this.open.push({ book: book!, read });
  }

  /** Most books are bought, some come from the library and go back in time. */
  private get(book: BookModel, createdAt: number): void {
    book.createdAt = createdAt;
    const isLent = this.random.chance(0.15);
    const price = this.random.between(4, 39) + 0.9;
    const currencyCode = this.random.chance(0.8) ? "EUR" : "USD";
    const from = this.random.pick(["The corner bookshop", "Harbour Books", "A flea market"]);
    book.purchases = isLent ? [] : [new PurchaseModel({ from, price, currencyCode, purchasedAt: createdAt })];
    const returnedAt = Math.min(createdAt + 25 * 1440 * MINUTE, this.now.getTime());
    book.rentals = isLent
      ? [new RentalModel({ from: "City library", rentalAt: createdAt, days: 28, returnedAt })]
      : [];
  }

  private read(opened: SampleReader["open"][number], end: number, minutes: number): void {
    const { book, read } = opened;
    const pause = read.readPauseList.at(-1);
    if (pause?.end === 0) Object.assign(pause, { end: end - minutes * MINUTE });
    read.status = "READING";
    const share = ((minutes / 60) * SPEED * (0.7 + 0.6 * this.random.share())) / book.realTotalPage;
    const page = Math.min(read.page + Math.max(1, Math.round(share * book.totalPage)), book.totalPage);
    read.pageLogList.push(new PageLogModel({ createdAt: end, pageType: book.pageType, page }));
    if (this.random.chance(0.85)) {
      read.readTimerList.push(new ReadTimerLogModel({ createdAt: end, elapsedSec: minutes * 60 }));
    }
    read.page = page;
    book.curPage = page;
    book.updatedAt = end;
    const mood = this.random.share();
    if (page === book.totalPage) this.finish(opened, "DONE", end);
    else if (mood < 0.004) this.finish(opened, "GIVE_UP", end);
    else if (mood < 0.008) {
      read.status = "PAUSE";
      read.readPauseList.push(new ReadPauseModel({ createdAt: end, start: end, end: 0 }));
    }
  }

  private finish(opened: SampleReader["open"][number], status: "DONE" | "GIVE_UP", end: number): void {
    const { book, read } = opened;
    const isRated = this.random.chance(0.8);
    const [least, most] = status === "DONE" ? [5, 10] : [2, 5];
    const star = isRated ? this.random.between(least!, most!) / 2 : 0;
    const comment = this.random.chance(0.4) ? sampleText(this.random, 1) : "";
    Object.assign(read, { status, end, star, comment });
    this.open.splice(this.open.indexOf(opened), 1);
    if (star >= 4.5) this.loved.push(book);
  }

  private choosePageType(book: BookModel): void {
    const inSeconds = this.random.between(5, 14) * 3600;
    const types: Partial<Record<string, [PageType, number]>> = {
      eBook: ["PERCENT", 100],
      audioBook: ["TIME", inSeconds],
    };
    const [pageType, totalPage] = types[book.bookType] ?? ["PAGE", book.realTotalPage];
    Object.assign(book, { pageType, totalPage });
  }
}
