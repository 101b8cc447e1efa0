import type { BookEntry } from "@/model/books/BookEntry";
import { KeyedRecord } from "@/model/KeyedRecord";
import { listsHaveSameElements } from "@/model/listsHaveSameElements";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { NoteModel } from "@/model/notes/NoteModel";
import type { NoteType } from "@/model/notes/NoteType";
import { legacyNoteContent, plainTextContent } from "@/model/notes/noteContent";
import type { NotePosition } from "@/model/notes/notePosition";
import { listenVisibility } from "@/platform/appVisibility";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { ViewModel } from "@/state/ViewModel";
import type { PhotographedPage } from "../recognition/TempPageRepo";
import type { NoteDocument } from "./NoteDocument";
import { SaveNoteUseCase } from "./SaveNoteUseCase";
import { TempNoteRepo } from "./TempNoteRepo";

export interface NoteEditorArgs {
  book: BookEntry;
  /** The stored note that is changed; none for a new one. */
  note?: NoteEntry | undefined;
  /** What a new note begins with. */
  initialText?: string | undefined;
  /** What was being written when the app was ended. */
  draft?: NoteEntry | undefined;
  /** The page whose words the reader was choosing for it. */
  photographed?: PhotographedPage | undefined;
}

interface NoteEditorState {
  type: NoteType;
  position: NotePosition;
  createdAt: Date;
  images: readonly string[];
}

/** A browser that crashes says nothing. What was written is kept so soon that no more than a second of it is lost. */
const KEPT_AFTER = 800;

/** A note that is being written. Its words are in the document, which comes with the editor's element. */
export class NoteEditorViewModel extends ViewModel<NoteEditorState> {
  document: NoteDocument | null = null;
  /** What the document begins with. */
  readonly content: string;

  private readonly key: string;
  /** The stored note as it was when the editor opened; null for a new one, and for one that is gone. */
  private before: NoteModel | null;
  /** What the editor doesn't show of the note, such as its comments, comes from here also when that is gone. */
  private readonly opened: NoteModel | null;
  private readonly isRestored: boolean;
  private keeping: ReturnType<typeof setTimeout> | undefined;
  /** Once the note is stored or given up, nothing of it may come back. */
  private isDone = false;
  private isKept: boolean;
  private waitsForWords = false;

  constructor(
    private readonly args: NoteEditorArgs,
    private readonly temp = locate(TempNoteRepo),
    private readonly saveNote = locate(SaveNoteUseCase),
  ) {
    const { book, note, draft } = args;
    const shown = (draft ?? note)?.value;
    const { pageType, totalPage: total } = shown ?? book.value;
    // Notes without a place have 0 at both ends.
    const [start, end] = shown?.pageEnd ? [shown.page, shown.pageEnd] : [null, null];
    super({
      type: shown?.type ?? "BOOK_CONTENT",
      position: { pageType, total, start, end },
      createdAt: shown?.createdAtDateTime() ?? new Date(),
      images: shown?.images ?? [],
    });
    this.content = shown ? shown.contentQuill : plainTextContent(args.initialText ?? "");
    this.key = (draft ?? note)?.key ?? crypto.randomUUID();
    this.before = note?.value ?? null;
    this.opened = shown ?? null;
    this.isRestored = draft !== undefined;
    this.isKept = this.isRestored;
  }

  override start(): void {
    this.own(listenVisibility((isVisible) => !isVisible && void this.keep()));
    this.own(() => clearTimeout(this.keeping));
  }

  /** The document is there, or gone. */
  open(document: NoteDocument | null): void {
    this.document = document;
    if (document && this.args.initialText) this.keepSoon();
  }

  get isEmpty(): boolean {
    return this.document!.isEmpty && this.state.images.length === 0;
  }

  /** Whether nothing would be lost. Place, type and time alone are changed by saving only. */
  get canLeave(): boolean {
    if (!this.before) return this.isEmpty;
    const hasSameImages = listsHaveSameElements(this.before.images, [...this.state.images]);
    return !this.isRestored && !this.document!.hasChanged && hasSameImages;
  }

  private get hasChanges(): boolean {
    return !this.canLeave || (this.before !== null && !isSameEntry(this.note(), this.before));
  }

  change(change: Partial<NoteEditorState>): void {
    this.setState(change);
    this.keepSoon();
  }

  setPosition(start: number, end: number): void {
    this.change({ position: { ...this.state.position, start, end } });
  }

  async addImage(picture: Blob): Promise<void> {
    const path = await this.temp.keepPicture(picture);
    this.change({ images: [...this.state.images, path] });
  }

  removeImage(index: number): void {
    this.change({ images: this.state.images.toSpliced(index, 1) });
  }

  /** Adds words that the reader chooses elsewhere. Until then the note is kept for them, however little there is of it. */
  async addWords(choose: () => Promise<string | undefined>): Promise<void> {
    this.waitsForWords = true;
    await this.keep();
    try {
      const words = await choose();
      if (words) this.document?.append(words);
    } finally {
      this.waitsForWords = false;
      await this.keep();
    }
  }

  /** The reader is writing. Who never rests must not wait for ever, so a running timer runs on. */
  readonly keepSoon = (): void => {
    this.keeping ??= setTimeout(() => void this.keep(), KEPT_AFTER);
  };

  /** Answers false when the note was deleted meanwhile: then the next call stores it as a new one. */
  async save(): Promise<boolean> {
    if (this.before && !this.hasChanges) {
      await this.discard();
      return true;
    }
    this.isDone = true;
    try {
      this.isDone = await this.saveNote.call(new KeyedRecord(this.key, this.note()), this.before);
      if (!this.isDone) this.before = null;
      return this.isDone;
    } catch (error) {
      this.isDone = false;
      throw error;
    }
  }

  /** Leaves no trace of what was not saved. */
  async discard(): Promise<void> {
    this.isDone = true;
    await this.temp.clear();
    await this.temp.removePictures();
  }

  /** Keeps what was written so far, for the case that the app ends here. */
  async keep(): Promise<void> {
    clearTimeout(this.keeping);
    this.keeping = undefined;
    try {
      if (this.isDone || !this.document) return;
      const { isKept, waitsForWords } = this;
      this.isKept = waitsForWords || this.hasChanges;
      if (this.isKept) {
        await this.temp.save(new KeyedRecord(this.key, this.note()), this.before, waitsForWords);
      } else if (isKept) {
        // What was taken back must not return.
        await this.temp.clear();
      }
    } catch (error) {
      logError("The note that is being written can't be kept", error);
    }
  }

  /** The note as it would be stored now. */
  private note(): NoteModel {
    const { before, opened, state, document } = this;
    const { book } = this.args;
    const { type, position, createdAt, images } = state;
    const contentQuill = opened && !document!.hasChanged ? opened.contentQuill : document!.content;
    const common = {
      bookContent:
        contentQuill === before?.contentQuill ? before.bookContent : legacyNoteContent(contentQuill),
      contentQuill,
      images: [...images],
      page: position.start ?? 0,
      pageEnd: position.end ?? 0,
      type,
      createdAt: createdAt.getTime(),
    };
    if (before) return new NoteModel({ ...before, ...common });
    if (opened) return new NoteModel({ ...opened, ...common, updatedAt: common.createdAt });
    const { pageType, totalPage } = book.value;
    const readNth = book.value.latestRead()?.nth ?? 0;
    return new NoteModel({ ...common, bid: book.key, pageType, totalPage, readNth });
  }
}

/** Place, type and time: the rest is compared where it is written. */
function isSameEntry(a: NoteModel, b: NoteModel): boolean {
  // Stored places may have more digits than are shown.
  const isSamePlace = (x: number, y: number) => Math.round(x * 100) === Math.round(y * 100);
  return (
    isSamePlace(a.page, b.page) &&
    isSamePlace(a.pageEnd, b.pageEnd) &&
    a.type === b.type &&
    a.createdAt === b.createdAt
  );
}
