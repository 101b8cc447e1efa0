import { expect, it } from "vitest";
import { DeltaModel, groupDeltasByRecord } from "./DeltaModel";
import { dropImageFromDeltaData } from "./dropImageFromDeltaData";
import { ImageOperationModel } from "./ImageOperationModel";
import { deltaFailHash, UploadDeltaFailLogModel } from "./UploadDeltaFailLogModel";

function changeOf(type: "book" | "note", modelKey: string, data = {}, method: "add" | "update" = "add") {
  return new DeltaModel(data, method, { type, modelKey, modelVersion: 4 });
}

it("keeps on this device how the upload went, and sends the rest", () => {
  const delta = changeOf("book", "a", { title: "A" });
  delta.imageOperations = [new ImageOperationModel("add", "images/a.jpg", true)];
  delta.did = "d1";
  delta.attemptCount = 3;
  delta.lastError = "no network";
  delta.quarantined = true;

  const local = JSON.parse(JSON.stringify(delta.toLocalJson()));
  expect(DeltaModel.fromJson(local)).toEqual(delta);
  expect(delta.docId).toBe(`${delta.createdAt}-d1`);
  expect(delta.isWaiting).toBe(false);

  const received = DeltaModel.fromJson(JSON.parse(JSON.stringify(delta.toJson())));
  expect(received).toMatchObject({ attemptCount: 0, lastError: null, isWaiting: true, data: { title: "A" } });
});

it("reads the time of the upload in both forms", () => {
  const document = { model_version: 1, created_at: 5, data: {} };
  const cases: [unknown, number][] = [
    [{ seconds: 1_700_000_000, nanoseconds: 5_999_999 }, 1_700_000_000_005],
    [1_700_000_000_005, 1_700_000_000_005],
    [undefined, 0],
    ["yesterday", 0],
    [{ seconds: "1" }, 0],
  ];
  for (const [uploaded_at, expected] of cases) {
    expect(DeltaModel.fromJson({ ...document, uploaded_at }).uploadedAt).toBe(expected);
  }
  expect(DeltaModel.fromJson(document).imageOperations).toEqual([]);
});

it("refuses a document that is no change", () => {
  const document = { model_version: 1, created_at: 5, data: {} };
  for (const broken of [
    { model_version: null },
    { created_at: "5" },
    { data: [] },
    { image_operations: [1] },
  ]) {
    expect(() => DeltaModel.fromJson({ ...document, ...broken }), JSON.stringify(broken)).toThrow(TypeError);
  }
});

it("groups the changes by record, in their order", () => {
  const [first, note, second] = [changeOf("book", "a"), changeOf("note", "a"), changeOf("book", "a")];
  expect([...groupDeltasByRecord([first, note, second])]).toEqual([
    ["book_a", [first, second]],
    ["note_a", [note]],
  ]);
});

it("takes a picture that is gone out of whole records and out of differences", () => {
  const gone = new ImageOperationModel("add", "b");
  const cases: [DeltaModel, object][] = [
    [changeOf("book", "k", { title: "A", image: "b" }), { title: "A", image: "" }],
    [changeOf("note", "k", { images: ["a", "b"] }), { images: ["a"] }],
    [changeOf("note", "k", {}), { images: [] }],
    [
      changeOf(
        "book",
        "k",
        { added: {}, deleted: {}, modified: { image: { old: "a", new: "b" } } },
        "update",
      ),
      { added: {}, deleted: {}, modified: { image: { old: "a", new: "" } } },
    ],
    [
      changeOf("note", "k", { added: { images: ["b"], page: 1 }, deleted: {}, modified: {} }, "update"),
      { added: { images: [], page: 1 }, deleted: {}, modified: {} },
    ],
  ];
  for (const [delta, expected] of cases) {
    dropImageFromDeltaData(delta, gone);
    expect(delta.data).toEqual(expected);
  }
});

it("knows a failure again by the change and its error", async () => {
  const delta = changeOf("book", "a", { title: "A", rating: { star: null } });
  const hash = await deltaFailHash(delta, new Error("offline"));
  expect(hash).toMatch(/^[0-9a-f]{64}_[0-9a-f]{64}$/);
  delta.attemptCount = 2;
  expect(await deltaFailHash(delta, new Error("offline"))).toBe(hash);
  expect(await deltaFailHash(delta, null)).not.toBe(hash);
  delta.data = { title: "A", rating: { star: 1 } };
  expect(await deltaFailHash(delta, new Error("offline"))).not.toBe(hash);
});

it("keeps the log of a failing upload", () => {
  const log = UploadDeltaFailLogModel.create(changeOf("book", "a"), new Error("offline"), "h", { at: 1 });
  const next = log.copyWith({ tryCount: 2, failHistory: [...log.failHistory, { at: 2 }] });
  expect(next).toMatchObject({ tryCount: 2, hash: "h", error: "Error: offline", lastTryAt: log.lastTryAt });
  expect(log.tryCount).toBe(1);
  expect(UploadDeltaFailLogModel.fromJson(JSON.parse(JSON.stringify(next.toJson())))).toEqual(next);
  expect(UploadDeltaFailLogModel.fromJson({})).toMatchObject({ delta: null, failHistory: [] });
});
