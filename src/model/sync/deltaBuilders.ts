import { isHttpUrl } from "@/text/links";
import type { BookModel } from "../books/BookModel";
import type { GoalModel } from "../goals/GoalModel";
import type { YearlyGoalModel } from "../goals/YearlyGoalModel";
import type { CollectionModel } from "../groups/CollectionModel";
import type { SeriesModel } from "../groups/SeriesModel";
import type { JsonMap } from "../JsonMap";
import { computeMapDiff, type MapDiff } from "../MapDiff";
import type { NoteModel } from "../notes/NoteModel";
import { DeltaModel, type DeltaType } from "./DeltaModel";
import { ImageOperationModel } from "./ImageOperationModel";

/** The layout of each kind's map. It rises when the map changes, so that older devices know what they can't hold. */
export const deltaVersions: Readonly<Record<DeltaType, number>> = {
  book: 20,
  note: 4,
  series: 2,
  collection: 1,
  goal: 1,
  yearlyGoal: 1,
  tag: 0,
};

type Stored = { toJson(): JsonMap };

const changes = (stored: Stored, next: Stored) => computeMapDiff(stored.toJson(), next.toJson());

/** Pictures from the web go by their link; only files of the device travel with a change. */
function isLocalImage(path: string): boolean {
  return path !== "" && !isHttpUrl(path);
}

function imageOperations(method: "add" | "delete", paths: readonly string[]): ImageOperationModel[] {
  return paths.filter(isLocalImage).map((path) => new ImageOperationModel(method, path));
}

interface CoverOptions {
  /** Another book shows the same cover, so that its file has to stay. */
  isCoverShared?: boolean;
}

export function bookAddDelta(book: BookModel): DeltaModel {
  return DeltaModel.add(book.toJson(), deltaVersions.book, imageOperations("add", [book.image]));
}

export function bookUpdateDelta(
  stored: BookModel,
  book: BookModel,
  { isCoverShared = false }: CoverOptions = {},
): DeltaModel {
  const covers =
    stored.image === book.image
      ? []
      : [
          ...imageOperations("delete", isCoverShared ? [] : [stored.image]),
          ...imageOperations("add", [book.image]),
        ];
  return DeltaModel.update(changes(stored, book), deltaVersions.book, covers);
}

export function bookDeleteDelta(book: BookModel, { isCoverShared = false }: CoverOptions = {}): DeltaModel {
  const covers = imageOperations("delete", isCoverShared ? [] : [book.image]);
  return DeltaModel.delete(deltaVersions.book, {}, covers);
}

export function noteAddDelta(note: NoteModel): DeltaModel {
  return DeltaModel.add(note.toJson(), deltaVersions.note, imageOperations("add", note.images));
}

const PLACE = ["page", "page_end", "page_type", "total_page"];

export function noteUpdateDelta(stored: NoteModel, note: NoteModel): DeltaModel {
  const diff = changes(stored, note);
  // A page means nothing without its unit: another device may count the book in another one by now.
  if (PLACE.some((field) => field in diff.modified)) {
    const map = note.toJson();
    for (const field of PLACE) diff.modified[field] ??= { old: map[field], new: map[field] };
  }
  const removed = stored.images.filter((path) => !note.images.includes(path));
  const added = note.images.filter((path) => !stored.images.includes(path));
  return DeltaModel.update(diff, deltaVersions.note, [
    ...imageOperations("delete", removed),
    ...imageOperations("add", added),
  ]);
}

export function noteDeleteDelta(note: NoteModel): DeltaModel {
  return DeltaModel.delete(deltaVersions.note, {}, imageOperations("delete", note.images));
}

export function seriesAddDelta(series: SeriesModel): DeltaModel {
  return DeltaModel.add(series.toJson(), deltaVersions.series);
}

export function seriesUpdateDelta(stored: SeriesModel, series: SeriesModel): DeltaModel {
  return DeltaModel.update(changes(stored, series), deltaVersions.series);
}

export function collectionAddDelta(collection: CollectionModel): DeltaModel {
  return DeltaModel.add(collection.toJson(), deltaVersions.collection);
}

export function collectionUpdateDelta(stored: CollectionModel, collection: CollectionModel): DeltaModel {
  return DeltaModel.update(changes(stored, collection), deltaVersions.collection);
}

export function namedRecordDeleteDelta(
  type: "series" | "collection",
  { name }: SeriesModel | CollectionModel,
): DeltaModel {
  return DeltaModel.delete(deltaVersions[type], { name });
}

export function goalDeltaForNew(goal: GoalModel): DeltaModel {
  return DeltaModel.add(goal.toJson(), deltaVersions.goal);
}

export function goalDeltaFor(stored: GoalModel, goal: GoalModel): DeltaModel {
  return DeltaModel.update(changes(stored, goal), deltaVersions.goal);
}

export function goalDeleteDelta(): DeltaModel {
  return DeltaModel.delete(deltaVersions.goal);
}

export function yearlyGoalAddDelta(goal: YearlyGoalModel): DeltaModel {
  return DeltaModel.add(goal.toJson(), deltaVersions.yearlyGoal);
}

export function yearlyGoalUpdateDelta(stored: YearlyGoalModel, goal: YearlyGoalModel): DeltaModel {
  return DeltaModel.update(changes(stored, goal), deltaVersions.yearlyGoal);
}

export function tagRenameDelta(oldTag: string, newTag: string): DeltaModel {
  return new DeltaModel({ oldTag, newTag }, "update", { type: "tag", modelKey: oldTag });
}

export function tagDeleteDelta(tag: string): DeltaModel {
  return new DeltaModel({ tag }, "delete", { type: "tag", modelKey: tag });
}

/** A change for later, with the fields of a newer device's record that this version cannot hold; null without any. */
export function residualAddedDelta(
  localVersion: number,
  delta: DeltaModel,
  { added }: MapDiff,
): DeltaModel | null {
  if (Object.keys(added).length === 0 || localVersion >= delta.modelVersion) return null;
  const residual = DeltaModel.update({ added, deleted: {}, modified: {} }, delta.modelVersion);
  residual.type = delta.type;
  residual.modelKey = delta.modelKey;
  return residual;
}
