import { expect, it } from "vitest";
import { BookModel } from "../books/BookModel";
import { GoalModel } from "../goals/GoalModel";
import { YearlyGoalModel } from "../goals/YearlyGoalModel";
import { CollectionModel } from "../groups/CollectionModel";
import { SeriesModel } from "../groups/SeriesModel";
import { computeMapDiff } from "../MapDiff";
import { NoteModel } from "../notes/NoteModel";
import type { DeltaModel } from "./DeltaModel";
import * as build from "./deltaBuilders";

const book = (image: string) => new BookModel("A", { image, createdAt: 1 });
const note = (...images: string[]) => new NoteModel({ bid: "a", images, createdAt: 1 });
const picturesOf = (delta: DeltaModel) =>
  delta.imageOperations.map(({ method, filePath }) => `${method} ${filePath}`);

it("moves the pictures of the device with a change, never those of the web", () => {
  const link = "https://example.org/c.jpg";
  const shared = { isCoverShared: true };
  const cases: [DeltaModel, string[]][] = [
    [build.bookAddDelta(book("images/c.jpg")), ["add images/c.jpg"]],
    [build.bookAddDelta(book(link)), []],
    [
      build.bookUpdateDelta(book("images/a.jpg"), book("images/b.jpg")),
      ["delete images/a.jpg", "add images/b.jpg"],
    ],
    [build.bookUpdateDelta(book("images/a.jpg"), book("images/b.jpg"), shared), ["add images/b.jpg"]],
    [build.bookUpdateDelta(book("images/a.jpg"), book("")), ["delete images/a.jpg"]],
    [build.bookUpdateDelta(book("images/a.jpg"), book("images/a.jpg")), []],
    [build.bookDeleteDelta(book("images/a.jpg")), ["delete images/a.jpg"]],
    [build.bookDeleteDelta(book("images/a.jpg"), shared), []],
    [build.noteAddDelta(note("b", link, "a")), ["add b", "add a"]],
    [build.noteUpdateDelta(note("a", "b"), note("b", "c")), ["delete a", "add c"]],
    [build.noteUpdateDelta(note("a", "b"), note("b", "a")), []],
    [build.noteDeleteDelta(note("a", "b")), ["delete a", "delete b"]],
  ];
  for (const [delta, expected] of cases) expect(picturesOf(delta)).toEqual(expected);
});

it("carries only the difference of an updated record", () => {
  const stored = new SeriesModel("Summer");
  const series = SeriesModel.fromJson({ ...stored.toJson(), status: "completed" });
  expect(build.seriesUpdateDelta(stored, series)).toMatchObject({
    method: "update",
    modelVersion: 2,
    data: { added: {}, deleted: {}, modified: { status: { old: "ongoing", new: "completed" } } },
  });
});

it("names a deleted group, by which its books are found", () => {
  const named = { method: "delete", data: { name: "Summer" } };
  const collection = build.namedRecordDeleteDelta("collection", new CollectionModel("Summer"));
  expect(collection).toMatchObject({ ...named, modelVersion: 1 });
  expect(build.namedRecordDeleteDelta("series", new SeriesModel("Summer"))).toMatchObject({
    ...named,
    modelVersion: 2,
  });
});

it("keeps the fields of a newer device's record that this version cannot hold", () => {
  const incoming = build.bookAddDelta(book(""));
  incoming.type = "book";
  incoming.modelKey = "a";
  const diff = computeMapDiff({ title: "A" }, { title: "B", mood: "calm" });

  expect(build.residualAddedDelta(19, incoming, diff)).toMatchObject({
    type: "book",
    modelKey: "a",
    method: "update",
    modelVersion: 20,
    did: null,
    data: { added: { mood: "calm" }, deleted: {}, modified: {} },
  });
  expect(build.residualAddedDelta(20, incoming, diff)).toBeNull();
  expect(build.residualAddedDelta(19, incoming, { ...diff, added: {} })).toBeNull();
});

/**
 * An older app drops the fields that it doesn't know, in the end for all devices, unless the version tells it that there are
 * more. Where a number of fields is another one now, **raise the version of that kind**, and write both here.
 */
it("has another version for records with other fields", () => {
  const records = {
    book: book(""),
    note: note(),
    series: new SeriesModel(),
    collection: new CollectionModel(),
    goal: new GoalModel(),
    yearlyGoal: new YearlyGoalModel(),
  };
  const fields = Object.values(records).map((record) => Object.keys(record.toJson()).length);
  const kinds = Object.keys(records) as (keyof typeof records)[];
  expect(kinds.map((kind, index) => [kind, build.deltaVersions[kind], fields[index]])).toEqual([
    ["book", 20, 44],
    ["note", 4, 15],
    ["series", 2, 4],
    ["collection", 1, 3],
    ["goal", 1, 7],
    ["yearlyGoal", 1, 4],
  ]);
});
