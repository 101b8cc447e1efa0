/*
 * Tests `SettingsBloc`, and `ThemeBloc` on top of it, against a storage in memory. `openSettings`
 * stores a record first and then makes the bloc, so `told` gathers only what is stored afterwards.
 * The tests go through the bloc's life: `load` takes over the stored record, `change` edits it in
 * place, `update` stores it, and the store's own change event is what reaches `stream`.
 */
import { afterEach, expect, test, vi } from "vitest";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { ThemeModel } from "@/model/settings/ThemeModel";
import { currentDayStartHour, setDayStartHour } from "@/model/stats/readingDays";
import { memoryStorage } from "@/storage/testing/memoryStorage";
import { SettingsBloc } from "./SettingsBloc";
import { ThemeBloc } from "./ThemeBloc";

// The hour is kept outside the bloc, which sets it when a record is loaded or stored, so it would
// carry over into the next test.
afterEach(() => setDayStartHour(0));

/** With a record that was stored before. */
async function openSettings(edit: (settings: SettingsModel) => void = () => {}) {
  const storage = await memoryStorage();
  const stored = SettingsModel.defaults();
  // With a theme in the record, `load` has none to fill in, which would count as a change of its
  // own.
  stored.theme = ThemeModel.defaultLight();
  edit(stored);
  await storage.settings.save(stored);
  const bloc = new SettingsBloc(storage.settings);
  const told: string[][] = [];
  bloc.stream.listen(({ keys }) => told.push(keys.filter((key) => key !== "updated_at")));
  return { storage, bloc, told };
}

test("a change is seen at once, and stored and told by `update`", async () => {
  const { storage, bloc, told } = await openSettings();
  const redraw = vi.fn();
  await bloc.load();
  bloc.subscribe(redraw);
  bloc.change((settings) => {
    settings.noteFont.size = 20;
    settings.dayStartHour = 4;
  });
  expect(redraw).toHaveBeenCalledTimes(1);
  expect(told).toEqual([]);

  await bloc.update();
  // Nothing differs from the stored record any more, so this one saves nothing and `told` keeps
  // its single entry.
  await bloc.update();
  expect(told).toEqual([["note_font.size", "day_start_hour"]]);
  expect(currentDayStartHour()).toBe(4);
  expect((await storage.settings.get())!.noteFont.size).toBe(20);
});

test("what another device stores leaves the changes alone that a page has not stored yet", async () => {
  const { storage, bloc, told } = await openSettings();
  // Taken before the load on purpose: stored records are copied into this same object, so the
  // reference stays good.
  const { settings } = bloc;
  await bloc.load();
  bloc.change(() => {
    settings.language = "ja";
  });

  const foreign = (await storage.settings.get())!;
  foreign.language = "de";
  foreign.timeFormat24 = true;
  await storage.settings.save(foreign);
  expect(told).toEqual([["language", "time_format_24"]]);
  // The unsaved "ja" differs from the last stored record and wins over "de"; the time format was
  // not touched here, so the foreign value comes in.
  expect(settings).toMatchObject({ language: "ja", timeFormat24: true });

  await bloc.update();
  expect(await storage.settings.get()).toMatchObject({ language: "ja", timeFormat24: true });
});

test("a load or save that fails can be tried again", async () => {
  const { storage, bloc } = await openSettings((settings) => {
    settings.language = "fr";
  });
  const full = new Error("The disk is full");
  vi.spyOn(storage.settings, "get").mockRejectedValueOnce(full);
  await expect(bloc.load()).rejects.toBe(full);
  // The failed load was forgotten, so this call reads again instead of returning the same rejected
  // promise.
  await bloc.load();
  expect(bloc.settings.language).toBe("fr");

  bloc.settings.language = "es";
  vi.spyOn(storage.settings, "save").mockRejectedValueOnce(full);
  await expect(bloc.update()).rejects.toBe(full);
  // After the failed save the bloc went back to the record stored before, so "es" still counts as
  // a difference and is written now.
  await bloc.update();
  expect((await storage.settings.get())!.language).toBe("es");
});

test("the theme follows the settings, and tells only when it is another", async () => {
  const { storage, bloc } = await openSettings();
  const themes = new ThemeBloc(bloc);
  const redraw = vi.fn();
  await bloc.load();
  themes.subscribe(redraw);
  bloc.change((settings) => {
    settings.theme = ThemeModel.preset("dark");
  });
  await bloc.update();
  expect(themes.theme.themeType).toBe("dark");
  // The update redraws the settings once more, but the theme is still dark, so its watchers hear
  // nothing new.
  expect(redraw).toHaveBeenCalledTimes(1);

  // Without a record the bloc takes over the defaults, and the theme goes back to light.
  await storage.settings.delete();
  expect(themes.theme.themeType).toBe("light");
});

test("a value that can't be read takes no other setting along, and stays until it is changed", async () => {
  vi.spyOn(console, "error").mockReturnValue();
  const { storage, bloc, told } = await openSettings((settings) => {
    settings.language = "fr";
    // As a newer version might store it.
    Object.assign(settings, { dayStartHour: 4.5, streakType: 7 });
  });
  await bloc.load();
  expect(bloc.settings).toMatchObject({ language: "fr", dayStartHour: 0, streakType: "daily" });
  const stored = async () => {
    const db = await storage.main.database();
    // Reads the raw row, because the model would show "daily" in place of the stored 7.
    const [[value]] = (await db.query("select value from _main where key = 'user'")) as [[string]];
    return JSON.parse(value);
  };
  bloc.setUnsaved("dayStartHour", 3);
  await bloc.update();
  expect(await stored()).toMatchObject({ language: "fr", day_start_hour: 3, streak_type: 7 });
  // 0 is also what the unreadable 4.5 was shown as. After the 3 it is a real change, so it is
  // stored as 0 and the 4.5 does not come back.
  bloc.setUnsaved("dayStartHour", 0);
  await bloc.update();
  expect(await stored()).toMatchObject({ day_start_hour: 0, streak_type: 7 });
  expect(told).toEqual([["day_start_hour"], ["day_start_hour"]]);
});
