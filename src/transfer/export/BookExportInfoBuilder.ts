import type { BookModel } from "@/model/books/BookModel";
import type { PurchaseModel } from "@/model/books/PurchaseModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { readStatusLabel } from "@/model/books/ReadStatus";
import type { RentalModel } from "@/model/books/RentalModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { NoteModel } from "@/model/notes/NoteModel";
import { notePlainText } from "@/model/notes/noteContent";
import {
  type NotePosition,
  pageRangeText,
  percentRangeText,
  showNotePercentFor,
} from "@/model/notes/notePosition";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { mapInSlices } from "@/storage/mapInSlices";
import { NoteRepo } from "@/storage/notes/NoteRepo";
import { inList } from "@/storage/RecordFilter";
import { formatUserDate, timePattern } from "@/text/dates";
import { formatReadTime } from "@/text/durations";
import { formatProgressValue } from "@/text/progress";
import type { TextKey } from "@/text/textKeys";
import { lookupText, translate, translateCount } from "@/text/texts";
import { noteTypeLabel } from "@/ui/icons/noteTypeLook";
import type { BookExportInfo, ExportItem, ExportRow } from "./BookExportInfo";
import type { ExportOptionsModel } from "./exportOptions";
import { nameInExport } from "./nameInExport";

type Book = KeyedRecord<string, BookModel>;

/** Puts books with their notes into words, in the reader's language and with his ways of writing dates and pages. */
export class BookExportInfoBuilder {
  private readonly settings = locate(SettingsBloc).settings;
  private readonly labels = new Map<TextKey, string>();

  constructor(
    private readonly options: Omit<ExportOptionsModel, "fileFormat">,
    private readonly notes = locate(NoteRepo),
    private readonly collections = locate(CollectionRepo),
  ) {}

  async build(books: readonly Book[]): Promise<BookExportInfo[]> {
    const notes = this.options.containsNoteList ? await this.notesOf(books) : new Map<string, NoteModel[]>();
    const collections = await this.collections.find();
    const names = new Map(collections.map(({ key, value }) => [key, value.name]));
    return mapInSlices(books, ({ key, value: book }) => {
      const ownNotes = notes.get(key) ?? [];
      return {
        title: book.title,
        book: this.bookRow(book, names),
        notes: ownNotes.map((note) => this.noteRow(note)),
        images: ownNotes.flatMap((note) => note.images),
      };
    });
  }

  /** In one go: a question for each book would take minutes. */
  private async notesOf(books: readonly Book[]): Promise<Map<string, NoteModel[]>> {
    const [, field = "", direction] = /^(\w+)_(ASC|DESC)$/.exec(this.options.noteSortType) ?? [];
    const notes = await this.notes.find({
      filter: inList(
        "bid",
        books.map(({ key }) => key),
      ),
      sort: { field: field === "PAGE" ? "page" : "created_at", ascending: direction !== "DESC" },
    });
    const byBook = new Map<string, NoteModel[]>(books.map(({ key }) => [key, []]));
    for (const { value } of notes) byBook.get(value.bid)!.push(value);
    return byBook;
  }

  private bookRow(book: BookModel, collectionNames: ReadonlyMap<string, string>): ExportRow {
    const collections = book.collectionKeys.map((key) => collectionNames.get(key) ?? "").filter(Boolean);
    const { percentWithDecimalPoints } = this.settings;
    const about: ExportItem[] = [
      this.item("books.input.info.title", book.title),
      this.item("books.input.info.authors", book.authors.join(",")),
      this.item("books.input.info.translators", book.translators.join(",")),
      this.item("books.input.info.illustrators", book.illustrators.join(",")),
      this.item("books.input.info.narrators", book.narrators.join(",")),
      this.item("books.input.info.publisher", book.publisher),
      this.item("books.input.info.publicationDate", book.publicationDate),
      this.item("books.input.info.language", book.language),
      { label: "ISBN", value: book.isbn },
      this.item(
        "page.totalPage",
        book.totalPage > 0
          ? formatProgressValue(book.pageType, book.totalPage, percentWithDecimalPoints, { plural: true })
          : "",
      ),
      this.item("tags.usingTags", book.tags),
      this.item("collection.title", collections.join(",")),
      this.item("books.wishlist.title", lookupText(book.wishlist ? "yes" : "no")),
      this.item("books.readStatus.title", readStatusLabel(book.latestRead()?.status ?? "NOT_STARTED")),
    ];
    return [
      { id: "book_info", title: this.label("export.bookInfo.title"), items: about },
      ...book.reads.map((read, index) => ({
        id: "read_info" as const,
        title: translate("export.readInfo.title", [index + 1]),
        items: this.readingItems(read),
      })),
      ...book.purchases.map((purchase, index) => ({
        id: "purchase_log" as const,
        title: `${this.label("books.purchases.title")} #${index + 1}`,
        items: this.purchaseItems(purchase),
      })),
      ...book.rentals.map((rental, index) => ({
        id: "rental_log" as const,
        title: `${this.label("books.rentals.title")} #${index + 1}`,
        items: this.rentalItems(rental),
      })),
    ];
  }

  private readingItems(read: ReadRecordModel): ExportItem[] {
    const seconds = read.readTimerList.reduce((sum, { elapsedSec }) => sum + elapsedSec, 0);
    const days = [this.day(read.start), this.day(read.end)];
    return [
      this.item(
        "export.readInfo.dateRange",
        days.some(Boolean) ? translate("export.readInfo.dateRangeFormat", days) : "",
      ),
      this.item("export.readInfo.star", read.star.toFixed(1)),
      this.item("export.readInfo.comment", read.comment ?? ""),
      this.item("export.readInfo.readTime", seconds < 1 ? "" : formatReadTime(seconds)),
    ];
  }

  private purchaseItems(purchase: PurchaseModel): ExportItem[] {
    return [
      this.item("books.purchases.purchasedAt", this.day(purchase.purchasedAt, "?")),
      this.item("books.purchases.from", purchase.from),
      this.item("books.purchases.price", purchase.priceText()),
      this.item("books.purchases.memo", purchase.memo),
    ];
  }

  private rentalItems(rental: RentalModel): ExportItem[] {
    const returned = rental.isOverdue()
      ? translate("books.rentals.statusOverdue")
      : this.day(rental.returnedAt);
    return [
      this.item("books.rentals.rentalAt", this.day(rental.rentalDay())),
      this.item("books.rentals.rentalDays", translateCount("time.days", rental.days)),
      this.item("books.rentals.returnDueDate", this.day(rental.dueDate())),
      this.item("books.rentals.returnedAt", returned),
      this.item("books.rentals.from", rental.from),
      this.item("books.rentals.memo", rental.memo),
    ];
  }

  private noteRow(note: NoteModel): ExportRow {
    const { containsNoteItemDate, containsNoteItemPage, containsNoteItemType } = this.options;
    const { dateFormat, timeFormat24 } = this.settings;
    const time = () => formatUserDate(note.createdAtDateTime(), `${dateFormat} ${timePattern(timeFormat24)}`);
    const items = [
      containsNoteItemDate && this.item("export.noteInfo.date", time()),
      containsNoteItemPage && this.item("export.noteInfo.page", this.place(note)),
      containsNoteItemType && this.item("export.noteInfo.type", noteTypeLabel(note.type)),
      this.item("export.noteInfo.content", notePlainText(note.contentQuill).trim()),
    ].filter((each) => each !== false);
    return [
      { id: "note_info", title: this.label("export.noteInfo.title"), items },
      ...note.images.map((path, index) => ({
        id: "note_image" as const,
        title: `${translate("export.noteImage.title")} #${index + 1}`,
        items: [
          {
            label: translate("export.noteImage.nth", [index + 1]),
            value: nameInExport(path) || path,
            isImage: true,
          },
        ],
      })),
      ...note.comments.map(({ content }, index) => ({
        id: "note_comment" as const,
        title: `${translate("export.noteComment.title")} #${index + 1}`,
        items: [{ label: translate("export.noteComment.nth", [index + 1]), value: content }],
      })),
    ];
  }

  /** In the note's own unit: the book may have another one by now. Notes without a place stand at 0. */
  private place({ page, pageEnd, pageType, totalPage }: NoteModel): string {
    if (page === 0) return "";
    const position: NotePosition = { pageType, total: totalPage, start: page, end: pageEnd };
    const percent = showNotePercentFor(this.settings, pageType) ? percentRangeText(position) : "";
    const pages = pageRangeText(position, this.settings.percentWithDecimalPoints);
    return percent ? `${pages} (${percent})` : pages;
  }

  private item(label: TextKey, value: string): ExportItem {
    return { label: this.label(label), value };
  }

  /** Looked up once, not for each of thousands of books. */
  private label(key: TextKey): string {
    const label = this.labels.get(key) ?? translate(key);
    this.labels.set(key, label);
    return label;
  }

  private day(time: Date | number, placeholder = ""): string {
    return formatUserDate(time, this.settings.dateFormat, placeholder);
  }
}
