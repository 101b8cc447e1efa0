import { greatestBy, smallestBy } from "../greatestBy";
import type { SeriesModel } from "../groups/SeriesModel";
import {
  type JsonMap,
  readInteger,
  readIntegerOrNull,
  readReal,
  readRecords,
  readText,
  readTexts,
  readTruth,
} from "../JsonMap";
import type { KeyedRecord } from "../KeyedRecord";
import { type FieldsOf, fieldByKey, type MapFields, writeFields } from "../mapFields";
import { RecordBaseModel } from "../RecordBaseModel";
import { cleanSpaces, joinWords, splitWords } from "../words";
import type { BookType } from "./BookType";
import type { PageType } from "./PageType";
import { PurchaseModel } from "./PurchaseModel";
import { ReadRecordModel } from "./ReadRecordModel";
import { isOpen, type ReadStatus } from "./ReadStatus";
import { RentalModel } from "./RentalModel";

const FIELDS = {
  image: "image",
  title: "title",
  author: "author",
  authors: "authors",
  translators: "translators",
  illustrators: "illustrators",
  narrators: "narrators",
  publisher: "publisher",
  isbn: "isbn",
  publication_date: "publicationDate",
  language: "language",
  description: "description",
  link: "link",
  tags: "tags",
  tag_count: "tagCount",
  page_type: "pageType",
  total_page: "totalPage",
  real_total_page: "realTotalPage",
  cur_page: "curPage",
  wishlist: "wishlist",
  action_plans: "actionPlans",
  series_key: "seriesKey",
  series_number: "seriesNumber",
  series_number_decimal: "seriesNumberDecimal",
  collection_keys: "collectionKeys",
  reads: "reads",
  purchases: "purchases",
  rentals: "rentals",
  status_list: "statusList",
  first_read_start_date: "firstReadStartDate",
  last_read_end_date: "lastReadEndDate",
  first_read_done_date: "firstReadDoneDate",
  last_read_done_date: "lastReadDoneDate",
  last_give_up_date: "lastGiveUpDate",
  nearest_return_due_date: "nearestReturnDueDate",
  nearest_return_due_date_with_overdue: "nearestReturnDueDateWithOverdue",
  last_purchase_date: "lastPurchaseDate",
  last_purchase_price: "lastPurchasePrice",
  note_sort_type: "noteSortType",
  book_type: "bookType",
  last_read_done_star: "lastReadDoneStar",
  last_finished_read_date: "lastFinishedReadDate",
} as const satisfies MapFields<BookModel>;

/** The end of a reading that is still open: the last time that a date can hold. */
export const OPEN_READING_END = 8_640_000_000_000_000;

/** One book on the shelf, with its readings, purchases and rentals. */
export class BookModel extends RecordBaseModel {
  /** The cover: a path below the documents folder, or a link. */
  image = "";
  title = "";
  /** All authors in one text, as older versions kept them. */
  author = "";
  authors: string[] = [];
  translators: string[] = [];
  illustrators: string[] = [];
  narrators: string[] = [];
  publisher = "";
  isbn = "";
  /** "yyyy", "yyyy/MM" or "yyyy/MM/dd"; see `parsePublicationDate`. */
  publicationDate = "";
  language = "";
  description = "";
  link = "";
  /** The tags between single blanks; see `splitWords`. */
  tags = "";
  tagCount = 0;
  pageType: PageType = "PAGE";
  /** Total and position in units of the page type. */
  totalPage = 100;
  /** The pages of the printed book. */
  realTotalPage = 0;
  curPage = 0;
  wishlist = false;
  actionPlans: string[] = [];
  seriesKey = "";
  /** The number in the series is the sum of both: 2.5 is 2 and 0.5. */
  seriesNumber = 0;
  seriesNumberDecimal = 0;
  collectionKeys: string[] = [];
  reads: ReadRecordModel[] = [];
  purchases: PurchaseModel[] = [];
  rentals: RentalModel[] = [];
  noteSortType = "CREATED_AT_DESC";
  bookType: BookType = "paperBook";
  /** The book's series where it was loaded with the book; not stored. */
  series: KeyedRecord<string, SeriesModel> | null = null;

  // Derived from the readings, for lists that filter and sort without opening them: see refreshDerivedFields.
  statusList: ReadStatus[] = ["NOT_STARTED"];
  firstReadStartDate = 0;
  lastReadEndDate = 0;
  firstReadDoneDate: number | null = null;
  lastReadDoneDate: number | null = null;
  lastGiveUpDate: number | null = null;
  lastReadDoneStar: number | null = null;
  lastFinishedReadDate: number | null = null;

  // Derived from rentals and purchases: see refreshNearestReturnDue and updateLastPurchase.
  nearestReturnDueDate: number | null = null;
  nearestReturnDueDateWithOverdue: number | null = null;
  lastPurchaseDate: number | null = null;
  lastPurchasePrice: number | null = null;

  constructor(title = "", fields: FieldsOf<BookModel> = {}) {
    super(fields.createdAt, fields.updatedAt);
    this.assign(fields);
    this.title = title;
    this.cleanTexts();
    this.refreshDerivedFields();
    this.refreshNearestReturnDue();
    this.updateLastPurchase();
  }

  static fromJson(map: JsonMap): BookModel {
    const book = new BookModel();
    book.image = coverLink(readText(map, "image"));
    book.title = readText(map, "title");
    book.author = readText(map, "author");
    book.publisher = readText(map, "publisher");
    book.cleanTexts();
    book.isbn = readText(map, "isbn");
    book.bookType = readText(map, "book_type", "paperBook") as BookType;
    book.pageType = readText(map, "page_type", "PAGE") as PageType;
    book.noteSortType = readText(map, "note_sort_type", "CREATED_AT_DESC");
    book.publicationDate = readText(map, "publication_date");
    book.language = readText(map, "language");
    book.description = readText(map, "description");
    book.link = readText(map, "link");
    book.tags = readText(map, "tags");
    book.normalizeTags();
    book.tagCount = readInteger(map, "tag_count");
    book.totalPage = readReal(map, "total_page", 100);
    book.realTotalPage = readRealTotalPage(map, book);
    book.curPage = readReal(map, "cur_page");
    book.wishlist = readTruth(map, "wishlist");
    book.actionPlans = readTexts(map, "action_plans");
    book.seriesKey = readText(map, "series_key");
    book.seriesNumber = readInteger(map, "series_number");
    book.seriesNumberDecimal = readReal(map, "series_number_decimal");
    book.collectionKeys = readTexts(map, "collection_keys");
    book.authors = readTexts(map, "authors", authorsFromText(book.author));
    book.translators = readTexts(map, "translators");
    book.illustrators = readTexts(map, "illustrators");
    book.narrators = readTexts(map, "narrators");
    book.reads = readRecords(map, "reads", ReadRecordModel.fromJson);
    book.purchases = readRecords(map, "purchases", PurchaseModel.fromJson);
    book.rentals = readRecords(map, "rentals", RentalModel.fromJson);
    book.readBase(map);
    book.refreshDerivedFields();
    book.readReturnDue(map);
    book.readLastPurchase(map);
    return book;
  }

  override settle(): void {
    this.cleanTexts();
    this.normalizeTags();
    this.tagCount = splitWords(this.tags).length;
    this.purchases = BookModel.inOrder(this.purchases);
    this.rentals = BookModel.inOrder(this.rentals);
    for (const read of this.reads) read.settle();
    this.updateLastPurchase();
  }

  toJson(): JsonMap {
    if (this.deleted) return this.baseJson();
    return {
      ...writeFields(this, FIELDS),
      reads: this.reads.map((read) => read.toJson()),
      purchases: this.purchases.map((purchase) => purchase.toJson()),
      rentals: this.rentals.map((rental) => rental.toJson()),
      ...this.baseJson(),
    };
  }

  valueByKey(key: string): unknown {
    return this.baseValueByKey(key) ?? fieldByKey(this, FIELDS, key);
  }

  /** The number that the next reading gets. */
  nextNth(): number {
    return Math.max(0, ...this.reads.map((read) => read.nth)) + 1;
  }

  /** The one that says where the reader is. */
  latestRead(): ReadRecordModel | null {
    return latestOf(this.reads);
  }

  readingByNumber(nth: number): ReadRecordModel | null {
    return this.reads.find((read) => read.nth === nth) ?? null;
  }

  /**
   * A reading of the book as it was before, as it is by now; null when it is gone. Older lists made all of theirs at one time: of
   * these the others are known by their days and words, and it is the one that is left.
   */
  sameReading(shown: ReadRecordModel, before: BookModel): ReadRecordModel | null {
    const madeThen = (read: ReadRecordModel) => read.createdAt === shown.createdAt;
    const isLike = (other: ReadRecordModel) => (read: ReadRecordModel) =>
      (["start", "end", "star", "comment"] as const).every((field) => read[field] === other[field]);
    const left = this.reads.filter(madeThen);
    for (const other of before.reads.filter((read) => madeThen(read) && read.nth !== shown.nth)) {
      const place = other.nth < shown.nth ? left.findIndex(isLike(other)) : left.findLastIndex(isLike(other));
      if (place >= 0) left.splice(place, 1);
    }
    return left.find(isLike(shown)) ?? left[0] ?? null;
  }

  readsWithStatus(status: ReadStatus): ReadRecordModel[] {
    return this.reads.filter((read) => read.status === status);
  }

  /** Of the readings with the status, the one with the highest number. */
  latestReadWithStatus(status: ReadStatus): ReadRecordModel | null {
    return greatestBy(this.readsWithStatus(status), (read) => read.nth);
  }

  /** Of the readings with the status, the one that ended last. */
  lastReadWithStatus(status: ReadStatus): ReadRecordModel | null {
    return greatestBy(this.readsWithStatus(status), (read) => read.end);
  }

  firstDoneRead(): ReadRecordModel | null {
    return smallestBy(this.readsWithStatus("DONE"), (read) => read.end);
  }

  /** Begins the next reading, in the book's present units; nothing is taken from earlier ones. */
  newRead(status: ReadStatus, start: number = Date.now()): ReadRecordModel {
    const { bookType, pageType, totalPage, realTotalPage } = this;
    const nth = this.nextNth();
    const read = new ReadRecordModel({ nth, status, start, bookType, pageType, totalPage, realTotalPage });
    this.replaceRead(read);
    return read;
  }

  /** Puts a changed reading in the place of the one with its number, or adds it. */
  replaceRead(changed: ReadRecordModel): void {
    const present = this.reads.filter((read) => read.nth === changed.nth);
    for (const read of present) read.takeValuesOf(changed);
    if (present.length === 0) this.reads.push(changed);
    this.refreshDerivedFields();
  }

  /**
   * Readings stand and are counted in the order in which they began, and say themselves where the reader is: so all devices
   * agree, whatever the way in which they learnt of them. Notes name readings by number, and have to follow.
   */
  settleReads(): void {
    const before = this.latestRead();
    this.reads.sort((a, b) => a.placeInTime() - b.placeInTime() || a.createdAt - b.createdAt);
    for (const [index, read] of this.reads.entries()) {
      read.nth = index + 1;
      read.settlePage();
    }
    const latest = this.latestRead();
    if (latest !== before) this.returnToLatestRead();
    else if (latest?.status === "DONE" && this.totalPage > 0) this.curPage = this.totalPage;
    else if (latest && latest.pageLogList.length > 0) this.curPage = latest.page;
    else if (latest) latest.page = this.curPage;
  }

  /** The book is where its latest reading has brought the reader, in the form in which it was read then. */
  returnToLatestRead(): void {
    const read = this.latestRead();
    this.curPage = 0;
    if (!read) return;
    // A list may not have known how long the book is.
    const isLengthKnown = read.totalPage > 0 || read.pageType !== this.pageType;
    const { totalPage, realTotalPage } = isLengthKnown ? read : this;
    Object.assign(read, { totalPage, realTotalPage });
    const { bookType, pageType, status, page } = read;
    const curPage = (status === "DONE" && totalPage) || page;
    Object.assign(this, { bookType, pageType, totalPage, realTotalPage, curPage });
  }

  isNotStarted(): boolean {
    return this.statusList.length === 0 || this.statusList.includes("NOT_STARTED");
  }

  hasPause(): boolean {
    return this.statusList.includes("PAUSE");
  }

  hasSeriesLink(): boolean {
    return this.seriesKey !== "" && this.seriesNumber >= 0 && this.seriesNumberDecimal >= 0;
  }

  /** Of the rentals that are still out, the one due first. */
  nearestDueRental(): RentalModel | null {
    const open = this.rentals.filter((rental) => rental.isToReturn());
    return smallestBy(open, (rental) => rental.dueDate().getTime());
  }

  refreshNearestReturnDue(): void {
    const due = this.nearestDueRental()?.dueDate().getTime() ?? null;
    this.nearestReturnDueDate = due;
    this.nearestReturnDueDateWithOverdue = due;
  }

  /** The last purchase is the one entered last, whatever its date. */
  updateLastPurchase(): void {
    const last = this.purchases.at(-1);
    this.lastPurchaseDate = last?.purchasedAt ?? null;
    this.lastPurchasePrice = last?.price ?? null;
  }

  refreshDerivedFields(): void {
    const begun = this.reads.filter((read) => read.status !== "NOT_STARTED");
    const ends = begun.map((read) => (isOpen(read.status) ? OPEN_READING_END : read.end));
    const lastDone = this.lastReadWithStatus("DONE");
    const lastGivenUp = this.lastReadWithStatus("GIVE_UP");
    const finished = [lastGivenUp, lastDone].filter((read) => read !== null);
    const lastFinished = greatestBy(finished, (read) => read.end);

    this.statusList =
      this.reads.length === 0 ? ["NOT_STARTED"] : distinct(this.reads.map((read) => read.status));
    this.firstReadStartDate = begun.length === 0 ? 0 : Math.min(...begun.map((read) => read.start));
    this.lastReadEndDate = Math.max(0, ...ends);
    this.firstReadDoneDate = this.firstDoneRead()?.end ?? null;
    this.lastReadDoneDate = lastDone?.end ?? null;
    this.lastGiveUpDate = lastGivenUp?.end ?? null;
    this.lastReadDoneStar = lastFinished?.star ?? null;
    this.lastFinishedReadDate = lastFinished?.end ?? null;
  }

  private cleanTexts(): void {
    this.title = cleanSpaces(this.title);
    this.author = cleanSpaces(this.author);
    this.publisher = cleanSpaces(this.publisher);
  }

  private normalizeTags(): void {
    this.tags = joinWords(distinct(splitWords(this.tags)));
  }

  private readReturnDue(map: JsonMap): void {
    this.nearestReturnDueDate = readIntegerOrNull(map, "nearest_return_due_date");
    this.nearestReturnDueDateWithOverdue = readIntegerOrNull(map, "nearest_return_due_date_with_overdue");
    if (this.nearestReturnDueDate === null || this.nearestReturnDueDateWithOverdue === null) {
      this.refreshNearestReturnDue();
    }
  }

  private readLastPurchase(map: JsonMap): void {
    if ((map.last_purchase_date ?? null) === null || (map.last_purchase_price ?? null) === null) {
      this.updateLastPurchase();
      return;
    }
    this.lastPurchaseDate = readInteger(map, "last_purchase_date");
    this.lastPurchasePrice = typeof map.last_purchase_price === "number" ? map.last_purchase_price : null;
  }
}

/** The reading that goes on, also when it was entered late and began before another one; else the last one. */
export function latestOf<T extends { nth?: number; status?: ReadStatus }>(reads: readonly T[]): T | null {
  const numberOf = ({ nth = 0 }: T) => nth;
  const open = reads.filter(({ status }) => status && isOpen(status));
  return greatestBy(open, numberOf) ?? greatestBy(reads, numberOf);
}

function distinct<T>(list: readonly T[]): T[] {
  return [...new Set(list)];
}

function authorsFromText(author: string): string[] {
  return author === "" ? [] : author.split(",").map((name) => name.trim());
}

/** Older records have no page count of the printed book; where the unit is pages, it is the total. */
function readRealTotalPage(map: JsonMap, { pageType, totalPage }: BookModel): number {
  if ("real_total_page" in map) return readReal(map, "real_total_page");
  return pageType === "PAGE" || pageType === "EPISODE" ? totalPage : 0;
}

/** Of a text with several lines, the one that names a picture file. */
function coverLink(image: string): string {
  return image.split(/[\r\n]+/).find((line) => /\.(jpg|png|jpeg|gif)/.test(line)) ?? image;
}
