import { BookModel } from "@/model/books/BookModel";
import { rescaleNote } from "@/model/books/rescale";
import type { JsonMap } from "@/model/JsonMap";
import { KeyedRecord } from "@/model/KeyedRecord";
import { applyMapDiff, computeMapDiff } from "@/model/MapDiff";
import { NoteModel } from "@/model/notes/NoteModel";
import { notesOfChangedBook } from "@/model/notes/notesOfChangedBook";
import { bookBefore, earlierReadings, GONE_NOTES, movesNotes, settleBook } from "@/model/sync/bookChanges";
import type { DeltaModel } from "@/model/sync/DeltaModel";
import { deltaVersions, residualAddedDelta } from "@/model/sync/deltaBuilders";
import { joinRecords } from "@/model/sync/joinRecords";
import { locate } from "@/platform/locator";
import { BookRepo } from "@/storage/books/BookRepo";
import { TouchBookGroupsUseCase } from "@/storage/books/TouchBookGroupsUseCase";
import { MainDatabase } from "@/storage/databases";
import { GoalRepo } from "@/storage/goals/GoalRepo";
import { YearlyGoalRepo } from "@/storage/goals/YearlyGoalRepo";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { DeleteCollectionUseCase } from "@/storage/groups/collectionUseCases";
import { SeriesRepo } from "@/storage/groups/SeriesRepo";
import { DeleteSeriesUseCase } from "@/storage/groups/seriesUseCases";
import { mapInSlices } from "@/storage/mapInSlices";
import { TagDeltaHandler } from "@/storage/names/TagDeltaHandler";
import { NoteRepo, READING } from "@/storage/notes/NoteRepo";
import { inList } from "@/storage/RecordFilter";
import type { PreparedWrite, WriteOptions } from "@/storage/Repo";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { SyncMarks } from "@/storage/sync/SyncMarks";
import { RecordDraft } from "./RecordDraft";

/** A change to apply. One of this device was applied when it was made, and is repeated on top of others. */
export interface IncomingDelta {
  delta: DeltaModel;
  isOwn: boolean;
}

export class DeltaApplyError extends Error {
  override name = "DeltaApplyError";

  constructor(
    message: string,
    readonly delta: JsonMap,
  ) {
    super(message);
  }
}

export interface ApplyResult {
  /** What can't be applied yet: fields of newer versions, and changes of records that are not here. */
  parked: DeltaModel[];
  failures: DeltaApplyError[];
  /** Pictures of notes that went with their reading. */
  lostImages: string[];
}

/** Brings changes of records into the stores, without a word to the other devices. */
export class DeltaApplier {
  /** Notes whose reading isn't here any more, with the time when it was made. */
  private readonly lostReadings = new Map<string, number>();
  /** Changes that wait for their record since an earlier time, and those of them that have found it. */
  private parked: DeltaModel[] = [];
  private joined: DeltaModel[] = [];

  constructor(
    private readonly main = locate(MainDatabase),
    private readonly repos = {
      goal: locate(GoalRepo),
      yearlyGoal: locate(YearlyGoalRepo),
      collection: locate(CollectionRepo),
      series: locate(SeriesRepo),
      note: locate(NoteRepo),
      book: locate(BookRepo),
    },
    private readonly deltas = locate(DeltaRepo),
    private readonly tags = locate(TagDeltaHandler),
    private readonly deleteCollection = locate(DeleteCollectionUseCase),
    private readonly deleteSeries = locate(DeleteSeriesUseCase),
    private readonly touchBookGroups = locate(TouchBookGroupsUseCase),
    private readonly marks = locate(SyncMarks),
  ) {}

  /** In the given order. One that fails is told, and keeps none of the others back. */
  async apply(changes: readonly IncomingDelta[]): Promise<ApplyResult> {
    const result: ApplyResult = { parked: [], failures: [], lostImages: [] };
    let together: IncomingDelta[] = [];
    for (const change of changes) {
      if (!concernsManyBooks(change.delta)) {
        together.push(change);
        continue;
      }
      await this.applyTogether(together, result);
      together = [];
      await this.markOwn();
      await attempt(change, result, () => this.applyToBooks(change.delta));
    }
    await this.applyTogether(together, result);
    return result;
  }

  private async applyToBooks(delta: DeltaModel): Promise<void> {
    const { type, method, modelKey } = delta;
    if (type === "tag" && method === "update") await this.tags.applyUpdate(delta);
    if (type === "tag" && method === "delete") await this.tags.applyDelete(delta);
    const options = { createDelta: false };
    if (type === "collection") {
      const stored = await this.repos.collection.get(modelKey!);
      const group = stored ?? new KeyedRecord(modelKey!, this.repos.collection.recordFrom(delta.data));
      await this.deleteCollection.call(group, options);
    }
    if (type === "series") {
      const stored = await this.repos.series.get(modelKey!);
      const group = stored ?? new KeyedRecord(modelKey!, this.repos.series.recordFrom(delta.data));
      await this.deleteSeries.call(group, options);
    }
  }

  /** Reads all records that the changes concern, and writes them once. Nobody else changes them meanwhile. */
  private async applyTogether(changes: readonly IncomingDelta[], result: ApplyResult): Promise<void> {
    if (changes.length === 0) return;
    const work = () => this.applyToDrafts(changes, result);
    // The order in which others wait for them, too.
    const inTurn = Object.values(this.repos).reduceRight<() => Promise<void>>(
      (next, repo) => () => repo.inTurn(next),
      work,
    );
    await inTurn();
  }

  private async applyToDrafts(changes: readonly IncomingDelta[], result: ApplyResult): Promise<void> {
    const drafts = await this.loadDrafts(changes);
    this.parked = changes.some(({ delta }) => delta.method === "add")
      ? await this.deltas.pendingDownloadedDeltas()
      : [];
    this.joined = [];
    await mapInSlices(changes, (change) =>
      attempt(change, result, () => this.applyToDraft(drafts, change, result)),
    );

    const books = drafts.book.prepare();
    const { note, collection, series, goal, yearlyGoal } = drafts;
    const others = [note, collection, series, goal, yearlyGoal].map((draft) => draft.prepare());
    const writes: PreparedWrite[] = [books, ...others];
    const groupTimes = this.touchBookGroups.along<WriteOptions>(() => books.values, {});
    if (books.values.length > 0) writes.push(groupTimes.along!());
    const statements = writes.flatMap((write) => write.statements);
    if (statements.length > 0) {
      await this.markOwn();
      const db = await this.main.database();
      await db.write(statements);
      for (const write of writes) await write.announce();
    }
    // Also where the record was gone already.
    for (const { delta } of changes) {
      if (delta.method === "delete") await this.deltas.removePendingOf(delta.type!, delta.modelKey!);
    }
    for (const { docId } of this.joined) await this.deltas.removePending(docId);
  }

  /**
   * What was made here until now may come to lie under what is written next. Noted beforehand: after a kill in between,
   * this device would differ from the others for good.
   */
  private async markOwn(): Promise<void> {
    const last = await this.deltas.lastCreatedAt();
    if (last > (await this.marks.repeatUpTo())) await this.marks.saveRepeatUpTo(last);
  }

  private async loadDrafts(changes: readonly IncomingDelta[]) {
    const { book, note, collection, series, goal, yearlyGoal } = this.repos;
    const drafts = {
      book: new RecordDraft(book),
      note: new RecordDraft(note),
      collection: new RecordDraft(collection),
      series: new RecordDraft(series),
      goal: new RecordDraft(goal),
      yearlyGoal: new RecordDraft(yearlyGoal),
    };
    const deltas = changes.map(({ delta }) => delta);
    for (const type of Object.keys(drafts) as (keyof typeof drafts)[]) {
      const ofType = deltas.filter((delta) => delta.type === type);
      await drafts[type].load(ofType.map(({ modelKey }) => modelKey!));
    }
    const moving = deltas.filter(
      ({ type, method, data }) => type === "book" && (method === "add" || movesNotes(data)),
    );
    if (moving.length > 0) {
      const keys = [...new Set(moving.map(({ modelKey }) => modelKey))];
      for (const [key, map] of await note.readMaps(inList("bid", keys))) drafts.note.keep(key, map);
    }
    const placed = deltas.filter(
      (delta) => tellsPlace(delta) || (delta.type === "note" && READING in delta.data),
    );
    await drafts.book.load(
      placed.map(({ data, modelKey }) => data.bid ?? drafts.note.get(modelKey!)?.bid ?? ""),
    );
    await drafts.series.load(deltas.filter(({ type }) => type === "book").map(seriesIn));
    return drafts;
  }

  private applyToDraft(drafts: Drafts, { delta, isOwn }: IncomingDelta, result: ApplyResult): void {
    const type = delta.type as keyof Drafts;
    const draft = drafts[type];
    if (!draft) throw new Error(`Unknown delta model type: ${delta.type}`);
    const key = delta.modelKey!;
    const stored = draft.get(key);
    const { [READING]: reading, ...data } = delta.data;
    const mergedFields = new Set<string>();
    let value: JsonMap;
    if (delta.method === "delete") {
      const isOfAnother = (other: DeltaModel) => other.type !== type || other.modelKey !== key;
      this.parked = this.parked.filter(isOfAnother);
      result.parked = result.parked.filter(isOfAnother);
      draft.set(key, null);
      return;
    }
    if (delta.method === "update") {
      // Deleted for good, or still to come back from a device that joins the account with its own shelf.
      if (!stored) {
        dropNotes(drafts, data[GONE_NOTES] ?? [], result);
        return void result.parked.push(delta);
      }
      value = applyMapDiff(stored, data, (path) => mergedFields.add(path));
    } else if (delta.method === "add") {
      // Two devices had it from a library that both have joined, or it is repeated: what came later follows again.
      const known = stored ?? this.withParked(delta, data, result);
      value = known ? joinRecords(data, known) : data;
      if (known) mergedFields.add("reads");
    } else if (delta.method === "set") value = data;
    else return;

    if (!isOwn && delta.modelVersion > deltaVersions[type]) {
      const residual = this.residualOf(type, delta, value);
      if (residual) result.parked.push(residual);
    }
    if (type === "note" && reading !== undefined) value = this.withReading(drafts, key, value, reading);
    if (tellsPlace(delta)) value = inUnitsOfBook(drafts, value);
    if (type === "book") {
      value = withLivingSeries(drafts, settleBook(value, data, mergedFields), delta);
      if (stored && (delta.method === "add" || movesNotes(data)))
        this.moveNotes(drafts, key, stored, value, data, result);
    }
    draft.set(key, value, { isOwn });
  }

  /** What was entered in a record before it came back here, as a device has it that had the record all the while. */
  private withParked({ type, modelKey }: DeltaModel, data: JsonMap, result: ApplyResult): JsonMap | null {
    const isOfRecord = (delta: DeltaModel) =>
      delta.type === type &&
      delta.modelKey === modelKey &&
      delta.method === "update" &&
      delta.modelVersion <= deltaVersions[type as keyof Drafts];
    const changes = [...this.parked, ...result.parked].filter(isOfRecord);
    if (changes.length === 0) return null;
    this.joined.push(...this.parked.filter(isOfRecord));
    result.parked = result.parked.filter((delta) => !isOfRecord(delta));
    return changes.reduce((map, { data: { [READING]: _, ...diff } }) => {
      try {
        return applyMapDiff(map, diff);
      } catch {
        // It must not take the record along.
        return map;
      }
    }, data);
  }

  /** Bears the name of the change that it is left of, so that it is parked only once. */
  private residualOf(type: keyof Drafts, delta: DeltaModel, value: JsonMap): DeltaModel | null {
    const known = this.repos[type].recordFrom(value).toJson();
    const residual = residualAddedDelta(deltaVersions[type], delta, computeMapDiff(known, value));
    const { did, createdAt, uploadedAt } = delta;
    return residual && Object.assign(residual, { did, createdAt, uploadedAt });
  }

  /** The number that the note's reading has here; none when it is gone. */
  private withReading(drafts: Drafts, key: string, note: JsonMap, reading: number): JsonMap {
    const book = drafts.book.get(note.bid);
    if (!book) return note;
    const same = (book.reads ?? []).filter(({ created_at }: JsonMap) => created_at === reading);
    const found = same.find(({ nth }: JsonMap) => nth === note.read_nth) ?? same[0];
    if (!found) this.lostReadings.set(key, reading);
    return { ...note, read_nth: found?.nth ?? 0 };
  }

  private moveNotes(
    drafts: Drafts,
    key: string,
    stored: JsonMap,
    value: JsonMap,
    diff: JsonMap,
    result: ApplyResult,
  ): void {
    const notes = drafts.note
      .present()
      .filter(([, note]) => note.bid === key)
      .map(([noteKey, note]) => new KeyedRecord(noteKey, NoteModel.fromJson(note)));
    if (notes.length === 0) return;
    // Who deleted a reading names the notes that went with it. He never saw the others: they stay, without a reading.
    const named = new Set(diff[GONE_NOTES]);
    // Where the change still knows the reading of a note, the note joins no other one.
    const known = new Set(earlierReadings(diff));
    const living = notes.filter(({ key }) => !named.has(key) && !known.has(this.lostReadings.get(key) ?? -1));
    const book = this.repos.book.recordFrom(value);
    const before = bookBefore(stored, diff);
    const lost = notes.filter(({ key }) => named.has(key));
    const follow = notesOfChangedBook(before, book, living, lost[0]?.value.readNth);
    for (const note of follow.changed) drafts.note.set(note.key, note.value.toJson());
    // Older versions of the app name none: there all notes of the reading go.
    if (!(GONE_NOTES in diff)) lost.push(...follow.gone);
    else
      for (const { key, value } of follow.gone) {
        // Of readings that came with a list, all made at one time, another one may be gone.
        const { createdAt, nth } = before.readingByNumber(value.readNth)!;
        const same = book.reads.filter((read) => read.createdAt === createdAt);
        const reading = same.findLast((read) => read.nth <= nth) ?? same[0];
        drafts.note.set(key, { ...value.toJson(), read_nth: reading?.nth ?? 0 });
      }
    dropNotes(
      drafts,
      lost.map((note) => note.key),
      result,
    );
  }
}

function dropNotes(drafts: Drafts, keys: readonly string[], result: ApplyResult): void {
  for (const key of keys) {
    result.lostImages.push(...(drafts.note.get(key)?.images ?? []));
    drafts.note.set(key, null);
  }
}

/** Whether it says where in its book a note stands. */
function tellsPlace({ type, method, data }: DeltaModel): boolean {
  return type === "note" && (method === "add" || "page_type" in (data.modified ?? {}));
}

/** Where the book had its length changed before the note came, the others have recounted theirs. */
function inUnitsOfBook(drafts: Drafts, map: JsonMap): JsonMap {
  const stored = drafts.book.get(map.bid);
  if (!stored || (map.page_type === stored.page_type && map.total_page === stored.total_page)) return map;
  const book = BookModel.fromJson(stored);
  const note = NoteModel.fromJson(map);
  const latest = book.latestRead();
  if (latest && latest.nth !== note.readNth) return map;
  rescaleNote(note, book);
  return note.toJson();
}

type Drafts = Awaited<ReturnType<DeltaApplier["loadDrafts"]>>;

/** These go through the whole shelf, and can't wait for the other changes to be written. */
function concernsManyBooks({ type, method }: DeltaModel): boolean {
  return type === "tag" || (method === "delete" && (type === "collection" || type === "series"));
}

/** The series that a change of a book names. */
function seriesIn({ method, data }: DeltaModel): string {
  const fields = method === "update" ? { ...data.added, ...newValues(data.modified) } : data;
  return fields.series_key ?? "";
}

/**
 * A series that was deleted before its book came is gone for that book, too. Collections stay named: nobody shows those that
 * are missing, and one that comes back has its books again, on all devices.
 */
function withLivingSeries(drafts: Drafts, book: JsonMap, delta: DeltaModel): JsonMap {
  const key = seriesIn(delta);
  if (!key || key !== book.series_key || drafts.series.get(key)) return book;
  return { ...book, series_key: "", series_number: 0, series_number_decimal: 0 };
}

/** What fails is parked: a later version may manage. */
async function attempt(
  { delta, isOwn }: IncomingDelta,
  result: ApplyResult,
  work: () => void | Promise<void>,
): Promise<void> {
  try {
    await work();
  } catch (error) {
    result.failures.push(new DeltaApplyError(`Failed to apply delta : ${error}`, delta.toJson()));
    if (!isOwn) result.parked.push(delta);
  }
}

function newValues(modified: JsonMap = {}): JsonMap {
  return Object.fromEntries(Object.entries(modified).map(([field, change]) => [field, change?.new]));
}
