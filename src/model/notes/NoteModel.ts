import type { BookEntry } from "../books/BookEntry";
import type { PageType } from "../books/PageType";
import { type JsonMap, readInteger, readReal, readRecords, readText, readTexts, readTruth } from "../JsonMap";
import { type FieldsOf, fieldByKey, type MapFields, writeFields } from "../mapFields";
import { RecordBaseModel } from "../RecordBaseModel";
import { NoteCommentModel } from "./NoteCommentModel";
import type { NoteType } from "./NoteType";
import { readableContent } from "./noteContent";

const FIELDS = {
  bid: "bid",
  page: "page",
  page_end: "pageEnd",
  book_content: "bookContent",
  content_quill: "contentQuill",
  images: "images",
  like: "like",
  read_count: "readCount",
  type: "type",
  comments: "comments",
  page_type: "pageType",
  total_page: "totalPage",
  read_nth: "readNth",
} as const satisfies MapFields<NoteModel>;

/** A note on a book: a passage, a summary, a thought or a question. */
export class NoteModel extends RecordBaseModel {
  /** The key of the note's book. */
  bid = "";
  page = 0;
  pageEnd = 0;
  /** The document with the attribute names of older versions, for readers of older data. */
  bookContent = "";
  /** The document: the JSON text of a list of insert operations. */
  contentQuill = "";
  images: string[] = [];
  like = false;
  readCount = 0;
  type: NoteType = "BOOK_CONTENT";
  comments: NoteCommentModel[] = [];
  /** Unit and total of the book when the note was written. */
  pageType: PageType = "PAGE";
  totalPage = 0;
  /** The number of the reading that the note belongs to; 0 for none. */
  readNth = 0;
  /** The note's book where it was loaded with the note; not stored. */
  book: BookEntry | null = null;

  constructor(fields: FieldsOf<NoteModel> = {}) {
    super(fields.createdAt, fields.updatedAt);
    this.assign(fields);
    this.images = [...this.images];
    this.comments = [...this.comments];
    this.clampPageEnd();
  }

  static fromJson(map: JsonMap): NoteModel {
    const note = new NoteModel();
    note.bid = readText(map, "bid");
    note.page = readReal(map, "page");
    note.pageEnd = readReal(map, "page_end");
    note.bookContent = readText(map, "book_content");
    note.contentQuill = readableContent(readText(map, "content_quill"), note.bookContent);
    note.like = readTruth(map, "like");
    note.readCount = readInteger(map, "read_count");
    note.type = readText(map, "type", "BOOK_CONTENT") as NoteType;
    note.pageType = readText(map, "page_type", "PAGE") as PageType;
    note.totalPage = readReal(map, "total_page");
    note.readNth = readInteger(map, "read_nth");
    note.comments = readRecords(map, "comments", NoteCommentModel.fromJson);
    note.images = readTexts(map, "images");
    note.readBase(map);
    note.clampPageEnd();
    return note;
  }

  override settle(): void {
    this.clampPageEnd();
    this.comments = NoteModel.inOrder(this.comments);
  }

  toJson(): JsonMap {
    if (this.deleted) return { bid: this.bid, ...this.baseJson() };
    return {
      ...writeFields(this, FIELDS),
      comments: this.comments.map((comment) => comment.toJson()),
      ...this.baseJson(),
    };
  }

  valueByKey(key: string): unknown {
    return this.baseValueByKey(key) ?? fieldByKey(this, FIELDS, key);
  }

  clampPageEnd(): void {
    this.pageEnd = Math.max(this.page, this.pageEnd);
  }
}
