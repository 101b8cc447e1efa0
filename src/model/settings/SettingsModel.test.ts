import { expect, it } from "vitest";
import { SettingsModel } from "./SettingsModel";
import { changedSettingKeys, settingsFieldPath, settingsUpdateMap, subMapByKeys } from "./settingsChanges";
import { ThemeModel } from "./ThemeModel";

it("comes back from its stored map unchanged, whatever the reader has chosen", () => {
  const settings = SettingsModel.defaults();
  settings.theme = ThemeModel.preset("coffee");
  const { text, onPrimary, onSecondary, primary, secondary, bg, cardBg } = settings.theme;
  settings.customThemes = [
    { name: "Mine", customIndex: 0, text, onPrimary, onSecondary, primary, secondary, bg, cardBg },
  ];
  settings.noteFont.size = 20.5;
  settings.calendarWhenToShowLoggedDetail = [];
  settings.checkedRewinds = [2021, 2022];
  settings.dayStartHour = 4;
  settings.language = "ja";

  const stored = JSON.parse(JSON.stringify(settings.toJson()));
  expect(SettingsModel.fromJson(stored)).toEqual(settings);
  expect(stored).toMatchObject({
    day_start_hour: 4,
    note_font: { size: 20.5 },
    checked_rewinds: [2021, 2022],
  });
});

it("reads what older versions stored, and fills in what depends on other settings", () => {
  const cases: [Record<string, unknown>, Partial<SettingsModel>][] = [
    [
      { calendar_when_to_show: "pageLoggedDate" },
      { calendarWhenToShow: "loggedDate", calendarWhenToShowLoggedDetail: ["page"] },
    ],
    [
      { calendar_when_to_show: "endDate" },
      {
        calendarWhenToShow: "endDate",
        calendarWhenToShowLoggedDetail: ["note", "page", "timer", "start", "end"],
      },
    ],
    [{ search_book_type: "koEBook" }, { searchBookType: "eBook" }],
    [{ search_book_type: "audioBook" }, { searchBookType: "paperBook" }],
    [{ language: "ja" }, { isNameFirst: false, searchBookLanguage: "ja" }],
    [{ language: "pl" }, { isNameFirst: true, searchBookLanguage: "etc" }],
    [{ language: "ja", is_name_first: true }, { isNameFirst: true }],
  ];
  for (const [stored, expected] of cases) expect(SettingsModel.fromJson(stored)).toMatchObject(expected);
});

it("shows each known row of a book's information once, those the reader has ordered first", () => {
  const { bookInfoOrder } = SettingsModel.fromJson({ book_info_order: "isbn,bookType,shelf,isbn" });
  expect(bookInfoOrder.slice(0, 4)).toEqual(["isbn", "bookType", "pageType", "totalPages"]);
  expect(new Set(bookInfoOrder).size).toBe(bookInfoOrder.length);
  expect(SettingsModel.fromJson({ book_info_order: "" }).bookInfoOrder).toEqual(
    SettingsModel.defaults().bookInfoOrder,
  );
});

it("refuses a map with values of another type", () => {
  for (const map of [{ auto_tag: "true" }, { day_start_hour: 1.5 }, { theme: {} }, { note_font: "serif" }]) {
    expect(() => SettingsModel.fromJson(map), JSON.stringify(map)).toThrow(TypeError);
  }
});

it("sends only what changed to the other devices", () => {
  const settings = SettingsModel.defaults();
  settings.theme = ThemeModel.preset("light");
  const before = structuredClone(settings.toJson());
  expect(changedSettingKeys(before, settings.toJson())).toEqual([]);

  settings.streakType = "weekly";
  settings.theme.primary = 0xff112233;
  const changed = changedSettingKeys(before, settings.toJson());
  expect(changed).toEqual(["theme.primary", "streak_type"]);
  const update = settingsUpdateMap(settings, changed);
  expect(update).toEqual({
    "theme.primary": 0xff112233,
    streak_type: "weekly",
    updated_at: settings.updatedAt,
  });
  expect(settingsFieldPath("theme.primary", 1)).toEqual(["settings.theme.primary", 1]);
});

it("leaves out paths that lead nowhere, and fails on one that leads through a text", () => {
  const map = { a: { b: 1, c: null }, text: "x" };
  expect(subMapByKeys(map, ["a.b", "a.c", "a.gone", "gone.b", "a.constructor"])).toEqual({ "a.b": 1 });
  expect(() => subMapByKeys(map, ["text.length"])).toThrow(TypeError);
});
