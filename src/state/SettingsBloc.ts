import { isSameValue } from "@/model/isSameValue";
import type { JsonMap } from "@/model/JsonMap";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { changedSettingKeys } from "@/model/settings/settingsChanges";
import { ThemeModel } from "@/model/settings/ThemeModel";
import { setDayStartHour } from "@/model/stats/readingDays";
import { EventStream, type Unsubscribe } from "@/platform/EventStream";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { SettingsRepo } from "@/storage/single/SettingsRepo";
import type { SingleRecordChange } from "@/storage/single/SingleRecordRepo";

interface SettingsChange {
  settings: SettingsModel;
  /** The paths of what changed, as stored: "streak_type", "note_font.size". */
  keys: string[];
}

/**
 * Holds the reader's settings. A page changes the record in place, through `change`, and calls `update` when it closes:
 * only then are the changes stored and told on `stream`.
 */
export class SettingsBloc {
  /** The same object for the whole run. */
  readonly settings = SettingsModel.defaults();
  /** Tells of what was stored, here or by another device. */
  readonly stream = new EventStream<SettingsChange>();

  private stored = SettingsModel.fromJson(this.settings.toJson());
  private loaded: Promise<void> | null = null;
  private saved: Promise<void> = Promise.resolve();
  private version = 0;
  private readonly watchers = new Set<() => void>();
  private readonly stopListening: Unsubscribe;

  constructor(private readonly repo = locate(SettingsRepo)) {
    this.stopListening = repo.changes.listen((change) => {
      try {
        this.onChange(change);
      } catch (error) {
        logError("SettingsBloc::onChanges() error =", error);
      }
    });
  }

  load(): Promise<void> {
    this.loaded ??= this.read().catch((error) => {
      this.loaded = null;
      throw error;
    });
    return this.loaded;
  }

  /** Changes the record and redraws whoever shows it. Nothing is stored yet. */
  change(edit: (settings: SettingsModel) => void): void {
    edit(this.settings);
    this.redraw();
  }

  /** The same for one setting. */
  setUnsaved<Name extends keyof SettingsModel>(name: Name, value: SettingsModel[Name]): void {
    this.change((settings) => {
      settings[name] = value;
    });
  }

  /** Stores the record as it is now, and tells everybody. */
  update(): Promise<void> {
    const saved = this.saved.then(() => this.save());
    this.saved = saved.catch(() => {});
    return saved;
  }

  /** Tells of every change, stored or not. */
  readonly subscribe = (watcher: () => void): Unsubscribe => {
    this.watchers.add(watcher);
    return () => this.watchers.delete(watcher);
  };

  /** Rises with every change: the record itself stays the same object. */
  readonly getVersion = (): number => this.version;

  /** Waits for what a page has just handed over. */
  async dispose(): Promise<void> {
    this.stopListening();
    this.stream.close();
    this.watchers.clear();
    await this.saved;
  }

  private async read(): Promise<void> {
    const record = (await this.repo.get()) ?? SettingsModel.defaults();
    record.theme ??= ThemeModel.preset((await this.repo.storedThemeName()) ?? "light");
    this.takeOver(record.toJson());
    this.announceStored();
  }

  private async save(): Promise<void> {
    await this.load();
    const before = this.stored;
    if (isSameValue(this.settings.toJson(), before.toJson())) return;
    this.settings.touch();
    this.stored = SettingsModel.fromJson(this.settings.toJson());
    try {
      await this.repo.save(this.stored);
    } catch (error) {
      this.stored = before;
      throw error;
    }
  }

  private onChange({ before, after }: SingleRecordChange): void {
    const map = after ?? SettingsModel.defaults().toJson();
    if (!isSameValue(map, this.stored.toJson())) this.takeOver(map);
    this.announceStored();
    const keys = changedSettingKeys(before ?? {}, map);
    if (keys.length > 0) this.stream.send({ settings: this.settings, keys });
  }

  /** Takes a stored record. What a page has changed and not stored yet stays as it is. */
  private takeOver(map: JsonMap): void {
    const before = this.stored.toJson();
    const unsaved = Object.entries(this.settings.toJson()).filter(
      ([key, value]) => !isSameValue(value, before[key]),
    );
    this.stored = SettingsModel.fromJson(map);
    Object.assign(this.settings, SettingsModel.fromJson({ ...map, ...Object.fromEntries(unsaved) }));
  }

  private announceStored(): void {
    setDayStartHour(this.stored.dayStartHour);
    this.redraw();
  }

  private redraw(): void {
    this.version++;
    for (const watcher of [...this.watchers]) watcher();
  }
}
