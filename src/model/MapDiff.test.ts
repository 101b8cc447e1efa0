import { expect, it } from "vitest";
import { applyMapDiff, computeMapDiff } from "./MapDiff";

const nothing = { added: {}, deleted: {}, modified: {} };

it("tells the fields that were added, deleted and modified", () => {
  const cases: [object, object, object][] = [
    [
      { a: 1, b: 2 },
      { a: 1, b: 3, c: 4 },
      { added: { c: 4 }, modified: { b: { old: 2, new: 3 } } },
    ],
    [{ x: { y: 1, z: 2 } }, { x: { y: 1, z: 5 } }, { modified: { "x.z": { old: 2, new: 5 } } }],
    [{ x: { y: 1 } }, { x: 5 }, { modified: { x: { old: { y: 1 }, new: 5 } } }],
    [{ a: 1 }, { a: null }, { modified: { a: { old: 1, new: null } } }],
    [{ a: null }, {}, { deleted: { a: null } }],
    [{ tags: [1, 2] }, { tags: [2, 1] }, {}],
    [{ l: [1, 1, 2] }, { l: [1, 2, 2] }, { modified: { l: { old: [1, 1, 2], new: [1, 2, 2] } } }],
    [{ l: [{ a: [1, 2] }, 3] }, { l: [3, { a: [2, 1] }] }, {}],
  ];
  for (const [before, after, expected] of cases) {
    expect(computeMapDiff(before, after)).toEqual({ ...nothing, ...expected });
  }
});

it("brings another device's record to the same state, and leaves the stored map as it was", () => {
  const before = { title: "A", rating: { star: 1, note: "x" }, tags: ["a"], gone: true };
  const after = { title: "B", rating: { star: 2 }, tags: ["a", "b"], fresh: { deep: 1 } };
  const kept = structuredClone(before);
  expect(applyMapDiff(before, computeMapDiff(before, after))).toEqual(after);
  expect(before).toEqual(kept);
});

it("makes the maps that a path needs", () => {
  const added = { ...nothing, added: { "p.q": 1 } };
  expect(applyMapDiff({}, added)).toEqual({ p: { q: 1 } });
  expect(applyMapDiff({ p: 7 }, added)).toEqual({ p: { q: 1 } });
});

it("refuses what is no difference, and paths out of the record", () => {
  expect(() => applyMapDiff({}, { title: "A" })).toThrow(TypeError);
  expect(() => applyMapDiff({}, { ...nothing, added: { "__proto__.polluted": true } })).toThrow(TypeError);
  applyMapDiff({}, { ...nothing, added: { "constructor.prototype.polluted": true } });
  expect(({} as Record<string, unknown>).polluted).toBeUndefined();
});
