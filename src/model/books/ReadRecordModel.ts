import { greatestBy, smallestBy } from "../greatestBy";
import { type JsonMap, readInteger, readReal, readRecords, readText, readTextOrNull } from "../JsonMap";
import { type FieldsOf, fieldByKey, type MapFields, writeFields } from "../mapFields";
import { RecordBaseModel } from "../RecordBaseModel";
import type { BookModel } from "./BookModel";
import type { BookType } from "./BookType";
import { PageLogModel } from "./PageLogModel";
import type { PageType } from "./PageType";
import { ReadPauseModel } from "./ReadPauseModel";
import { isEnded, isOpen, type ReadStatus } from "./ReadStatus";
import { ReadTimerLogModel } from "./ReadTimerLogModel";
import { wholePosition } from "./rescale";

const FIELDS = {
  nth: "nth",
  start: "start",
  end: "end",
  star: "star",
  comment: "comment",
  status: "status",
  page: "page",
  total_page: "totalPage",
  real_total_page: "realTotalPage",
  book_type: "bookType",
  page_type: "pageType",
  page_log_list: "pageLogList",
  read_timer_list: "readTimerList",
  read_pause_list: "readPauseList",
} as const satisfies MapFields<ReadRecordModel>;

const HOUR = 3_600_000;

/** What the reader says of a reading at its end. */
export interface ReadEnding {
  star: number;
  comment: string;
}

/**
 * One pass through a book. Types and totals are the book's at the time when the reading began, so that the
 * reading keeps its units when the book changes.
 */
export class ReadRecordModel extends RecordBaseModel {
  /** The number of the reading within its book, from 1. */
  nth = 1;
  start = 0;
  /** 0 until the reading is finished or given up. */
  end = 0;
  star = 0;
  comment: string | null = null;
  status: ReadStatus = "NOT_STARTED";
  page = 0;
  totalPage = 0;
  realTotalPage = 0;
  bookType: BookType = "paperBook";
  pageType: PageType = "PAGE";
  pageLogList: PageLogModel[] = [];
  readTimerList: ReadTimerLogModel[] = [];
  readPauseList: ReadPauseModel[] = [];

  constructor(fields: FieldsOf<ReadRecordModel> = {}) {
    super(fields.createdAt, fields.updatedAt);
    this.assign(fields);
    this.nth = Math.max(1, this.nth);
    this.star = floorToHalf(this.star);
    if (this.status === "PAUSE" && this.readPauseList.length === 0) {
      this.readPauseList = [new ReadPauseModel()];
    }
  }

  static fromJson(map: JsonMap): ReadRecordModel {
    const read = new ReadRecordModel();
    read.nth = Math.max(1, readInteger(map, "nth", 1));
    read.start = readInteger(map, "start");
    read.end = readInteger(map, "end");
    read.star = floorToHalf(readReal(map, "star"));
    read.comment = readTextOrNull(map, "comment");
    read.status = readText(map, "status", "NOT_STARTED") as ReadStatus;
    read.page = readReal(map, "page");
    read.totalPage = readReal(map, "total_page");
    read.realTotalPage = readReal(map, "real_total_page");
    read.bookType = readText(map, "book_type", "paperBook") as BookType;
    read.pageType = readText(map, "page_type", "PAGE") as PageType;
    read.pageLogList = readRecords(map, "page_log_list", PageLogModel.fromJson);
    read.readTimerList = readRecords(map, "read_timer_list", ReadTimerLogModel.fromJson);
    read.readPauseList = readRecords(map, "read_pause_list", ReadPauseModel.fromJson);
    read.readBase(map);
    return read;
  }

  override settle(): void {
    this.pageLogList = ReadRecordModel.inOrder(this.pageLogList);
    this.readTimerList = ReadRecordModel.inOrder(this.readTimerList);
    this.readPauseList = ReadRecordModel.inOrder(this.readPauseList);
  }

  toJson(): JsonMap {
    return {
      ...writeFields(this, FIELDS),
      page_log_list: this.pageLogList.map((log) => log.toJson()),
      read_timer_list: this.readTimerList.map((log) => log.toJson()),
      read_pause_list: this.readPauseList.map((pause) => pause.toJson()),
      ...this.baseJson(),
    };
  }

  valueByKey(key: string): unknown {
    return this.baseValueByKey(key) ?? fieldByKey(this, FIELDS, key);
  }

  /** Where nobody knows when it began, it stands where it ended or, as long as it goes on, where it was entered. */
  placeInTime(): number {
    return this.start || this.end || (isOpen(this.status) ? this.createdAt : 0);
  }

  /** A reading with the same values; it shares the lists of logs and pauses. */
  copyWith({ status = this.status, end = this.end } = {}): ReadRecordModel {
    return new ReadRecordModel({ ...this, status, end });
  }

  /** For a page that is open when its reading is deleted: by now its number can be that of another one. */
  withoutNumber(): ReadRecordModel {
    return Object.assign(this.copyWith(), { nth: 0 });
  }

  /** Takes over everything that another reading holds, but for its times of making and changing. */
  takeValuesOf(other: ReadRecordModel): void {
    this.assign(other);
    this.star = floorToHalf(other.star);
  }

  /** A pause lies within the reading and after the one before, also when it is entered later. */
  pause(book: BookModel, time: Date): void {
    const start = Math.max(time.getTime(), this.start, this.readPauseList.at(-1)?.end ?? 0);
    this.status = "PAUSE";
    this.readPauseList.push(this.newPause(start, 0));
    book.replaceRead(this);
  }

  /**
   * The book was read to its end, or an old record of that is edited: then the end stays, and so does the place
   * where the reader is by now. A session that reaches the end tells its time.
   */
  finish(book: BookModel, ending: ReadEnding, isNewlyDone: boolean, sessionTime = 0): void {
    this.end = this.finishEndMillis(isNewlyDone, sessionTime);
    if (isNewlyDone && book.totalPage > 0 && this.isLatestOf(book)) book.curPage = book.totalPage;
    this.rate(book, "DONE", ending);
  }

  /** The same for a reading that was given up. */
  giveUp(book: BookModel, ending: ReadEnding, isNewlyGivenUp: boolean): void {
    if (isNewlyGivenUp) {
      this.end = this.startOrNow();
      if (this.isLatestOf(book)) this.page = book.curPage;
    }
    this.rate(book, "GIVE_UP", ending);
  }

  /**
   * A reading that is finished now ends now, however long ago the reader noted where he was. Only one that had come to
   * the last page ended there, or with a session or a pause after that.
   */
  finishEndMillis(isNewlyDone: boolean, sessionTime = 0): number {
    if (!isNewlyDone) return this.end;
    const last = this.lastPageLog();
    const isAtEnd = last !== null && this.totalPage > 0 && last.page >= this.totalPage;
    if (!isAtEnd && sessionTime === 0) return this.startOrNow();
    const sessions = this.readTimerList.map((log) => log.createdAt);
    const pauses = this.readPauseList.map((pause) => pause.end);
    return Math.max(this.start, sessionTime, last?.createdAt ?? 0, ...sessions, ...pauses);
  }

  /** The position that was reached last, whatever the order in which positions were entered. */
  lastPageLogValue(): number {
    return wholePosition(this.pageType, this.lastPageLog()?.page ?? 0);
  }

  /** Gives a pause another end, 0 to open it again; the end of the last pause decides whether the reading goes on. */
  replacePause(pause: ReadPauseModel, end: number): void {
    const index = this.readPauseList.findIndex(({ createdAt }) => createdAt === pause.createdAt);
    if (index < 0) return;
    this.readPauseList[index] = this.newPause(pause.start, end);
    if (index < this.readPauseList.length - 1) return;
    if (end === 0 && this.status === "READING") this.status = "PAUSE";
    if (end > 0 && this.status === "PAUSE") this.status = "READING";
  }

  /** Takes a pause away; without its last one, a paused reading goes on, unless the one before was never ended. */
  removePause(pause: ReadPauseModel): void {
    const isLast = this.readPauseList.at(-1)?.createdAt === pause.createdAt;
    this.readPauseList = this.readPauseList.filter(({ createdAt }) => createdAt !== pause.createdAt);
    if (isLast && !isEnded(this.status)) this.status = this.openStatus();
  }

  /** Takes back the end of the reading, and what was said of it then. The reader is where the reading had come to. */
  reopen(book: BookModel): void {
    const wasLatest = this.isLatestOf(book);
    this.status = this.openStatus();
    this.end = 0;
    this.star = 0;
    this.comment = "";
    // Positions that were entered after the end have not moved the reader yet.
    if (this.pageLogList.length > 0) this.page = this.lastPageLogValue();
    book.replaceRead(this);
    if (wasLatest) book.curPage = this.page;
    // An earlier one that goes on again takes the book back into its form.
    else book.returnToLatestRead();
  }

  /**
   * While the reading is open, the reader is where it got to last, also after an earlier position was added, changed or
   * deleted; afterwards, where it had got to by its end. The book follows unless a later reading has begun.
   */
  followPageLogs(book: BookModel): void {
    if (isOpen(this.status)) this.page = this.lastPageLogValue();
    else this.settlePage();
    const isAtEnd = this.status === "DONE" && book.totalPage > 0;
    if (!isAtEnd && this.isLatestOf(book)) book.curPage = this.page;
  }

  /**
   * The page by the logs alone, whatever became of it on the way: those after the end don't move the reader, unless there are
   * no others.
   */
  settlePage(): void {
    if (this.pageLogList.length === 0) return;
    const isCounted = (log: PageLogModel) => !isEnded(this.status) || log.createdAt <= this.end;
    const timeOf = (log: PageLogModel) => log.createdAt;
    const last =
      greatestBy(this.pageLogList.filter(isCounted), timeOf) ?? smallestBy(this.pageLogList, timeOf);
    this.page = wholePosition(this.pageType, last!.page);
  }

  /** When a session counts that is entered now: also where this clock is behind, it comes after what was noted last. */
  timeOfNewSession(time: number): number {
    const last = Math.max(this.start, this.lastPageLog()?.createdAt ?? 0);
    return last > Date.now() ? Math.max(last, time) : time;
  }

  /**
   * A single sitting that lies weeks ahead was entered on a clock that was wrong. It was over before this one, and would else
   * keep on its day all that follows. Whatever else lies ahead rather tells that this clock is behind, and stays where it is.
   */
  correctFutureSitting(next: number): void {
    const now = Date.now();
    const ahead = [...this.pageLogList, ...this.readTimerList].filter((log) => log.createdAt > now);
    const times = ahead.map((log) => log.createdAt);
    const [first, last] = [Math.min(...times), Math.max(...times)];
    const isSingle = first > now + 7 * 24 * HOUR && last < first + 12 * HOUR;
    if (!isSingle || Math.max(this.start, this.createdAt) > now) return;
    const shift = last - Math.min(next, now) + 1;
    for (const log of ahead) {
      log.createdAt -= shift;
      if (log instanceof ReadTimerLogModel) log.readStartedAt -= shift;
    }
  }

  /** The present, unless by this clock the reading, or what was noted last, still lies ahead. */
  private startOrNow(): number {
    return Math.max(this.start, this.lastPageLog()?.createdAt ?? 0, Date.now());
  }

  /** Only that one says where the reader is in the book. */
  private isLatestOf(book: BookModel): boolean {
    const latest = book.latestRead();
    return !latest || latest.nth === this.nth;
  }

  private openStatus(): ReadStatus {
    return this.readPauseList.at(-1)?.end === 0 ? "PAUSE" : "READING";
  }

  /** By the clock of the device where it was entered: all devices have to find the same one. */
  private lastPageLog(): PageLogModel | null {
    return greatestBy(this.pageLogList, (log) => log.createdAt);
  }

  private rate(book: BookModel, status: ReadStatus, { star, comment }: ReadEnding): void {
    const wasLatest = this.isLatestOf(book);
    this.status = status;
    this.star = floorToHalf(star);
    this.comment = comment;
    this.touch();
    book.replaceRead(this);
    // It began before another one.
    if (wasLatest && !this.isLatestOf(book)) book.returnToLatestRead();
  }

  /** Pauses are told apart by when they were made, so no two may be made at the same time. */
  private newPause(start: number, end: number): ReadPauseModel {
    const createdAt = Math.max(Date.now(), ...this.readPauseList.map((pause) => pause.createdAt + 1));
    return new ReadPauseModel({ createdAt, start, end });
  }
}

function floorToHalf(star: number): number {
  return Math.floor(star * 2) / 2;
}
