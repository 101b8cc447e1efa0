/*
 * Pins down how the small records turn stored maps into objects and back: which keys they write
 * and in what order, what they make of unusable values, and which values they work out anew
 * instead of trusting the map. The last test covers the document that joins a user with the
 * settings.
 */
import { expect, it } from "vitest";
import { GoalModel } from "./goals/GoalModel";
import { GoalPeriodModel } from "./goals/GoalPeriodModel";
import { YearlyGoalModel } from "./goals/YearlyGoalModel";
import { BookGroupEntry } from "./groups/BookGroupEntry";
import { CollectionModel } from "./groups/CollectionModel";
import { SeriesModel } from "./groups/SeriesModel";
import { SettingsModel } from "./settings/SettingsModel";
import { RealUserModel } from "./sync/RealUserModel";
import { SyncStateModel } from "./sync/SyncStateModel";
import { UserModel } from "./sync/UserModel";
import { VersionModel } from "./VersionModel";

/**
 * Two different numbers, so that a record mixing up the two times would fail.
 */
const times = { created_at: 10, updated_at: 20 };

it("writes each record as it was read", () => {
  const cases: [{ fromJson(map: object): { toJson(): object } }, object][] = [
    [CollectionModel, { name: "Summer", ...times, deleted: true }],
    [SeriesModel, { name: "Dune", status: "hiatus", ...times }],
    [GoalModel, { start: 1, end: 2, goal: 2.5, condition: "page", period: "daily", ...times }],
    [YearlyGoalModel, { year: 2024, goal: 12, ...times }],
    [SyncStateModel, { last_applied_delta_uploaded_at: 5, ...times }],
    [VersionModel, { db: 1, book: 2, note: 3, tag: 4, user: 5, collection: 6, streak_cache: 7 }],
    [
      UserModel,
      {
        model_version: 1,
        uid: "u",
        email: "a@example.org",
        image: "i",
        name: "n",
        providerIds: ["password"],
        dbVersion: 2,
        active: false,
        uploader: "d",
        force_reupload_db: true,
        timezone_name: "CET",
        timezone_offset: 60,
        locale_name: "de",
        ...times,
      },
    ],
  ];
  for (const [record, map] of cases) {
    const written = record.fromJson(map).toJson();
    expect(written).toEqual(map);
    // toEqual ignores the order of keys, so the order is compared separately. A map added to the
    // cases must list its keys in the order in which toJson writes them.
    expect(Object.keys(written)).toEqual(Object.keys(map));
  }
});

it("reads a goal of any number, and one that is none as 0", () => {
  // "3" is a text and not a number, so it counts as none, just like null.
  const goals = [3, 2.5, "3", null].map((goal) => GoalModel.fromJson({ goal }).goal);
  expect(goals).toEqual([3, 2.5, 0, 0]);
});

it("changes a goal without touching when it began", () => {
  const goal = GoalModel.fromJson({ start: 5, goal: 2, condition: "page", ...times });
  expect(goal.copyWith({ end: 9 })).toMatchObject({ start: 5, end: 9, goal: 2, condition: "page" });
});

it("counts the books of a group anew, whatever was stored", () => {
  // The count of 5 contradicts the three books on purpose: a count that was merely copied would
  // show.
  const stored = { name: "sci-fi", bids: ["a", "b", "c"], bid_count: 5 };
  expect(BookGroupEntry.fromJson(stored).toJson()).toEqual({ ...stored, bid_count: 3 });
});

it("reads a congratulation as made now", () => {
  const seen = GoalPeriodModel.fromJson({ period: "yearly", millis: 7, created_at: 1 });
  expect(seen).toMatchObject({ period: "yearly", millis: 7 });
  // The stored time of 1 must give way to the present one.
  expect(seen.createdAt).toBeGreaterThan(1);
});

it("keeps the user and the settings in one document", () => {
  const user = UserModel.create("a@example.org", ["password"], { uid: "u", createdAt: 10 });
  const settings = SettingsModel.defaults();
  // The default is 0, so reading back 5 shows that the value went through the document.
  settings.dayStartHour = 5;

  const document = new RealUserModel(user, settings).toJson();
  expect(Object.keys(document)[0]).toBe("settings");
  expect(document).toMatchObject({ uid: "u", image: null, created_at: 10, updated_at: 10 });
  const read = RealUserModel.fromJson(document);
  expect(read.settings?.dayStartHour).toBe(5);
  // An image that was written as null comes back as an empty text.
  expect(read.user).toMatchObject({ uid: "u", image: "", active: true });

  expect(new RealUserModel(user).toJson().settings).toBeNull();
  expect(RealUserModel.fromJson({ uid: "u" }).settings).toBeNull();
  // Settings may be missing, which reads as null, but a text in their place is refused.
  expect(() => RealUserModel.fromJson({ settings: "none" })).toThrow(TypeError);
});
