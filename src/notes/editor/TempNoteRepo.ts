import { KeyedRecord } from "@/model/KeyedRecord";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { NoteModel } from "@/model/notes/NoteModel";
import { FileStore, temporaryPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logDebug, logError } from "@/platform/log";
import { uniqueFileName } from "@/platform/uniqueFileName";
import { PreferencesRepo } from "@/storage/PreferencesRepo";

/** Pictures that were picked for a note that isn't stored yet. */
const PICTURES = `${temporaryPath}/notes`;

export interface LeftNote {
  note: NoteEntry;
  isNew: boolean;
  /** The stored note that was being changed. Older versions of the app didn't keep it. */
  before: NoteModel | null;
}

/** The note that is being written. It outlives the end of the app, and is kept until the editor is left. */
export class TempNoteRepo {
  constructor(
    private readonly preferences = locate(PreferencesRepo),
    private readonly files = locate(FileStore),
  ) {}

  /**
   * `before` is the stored note that is changed, null for a new one: that has its key from the start, by which it is found
   * again in case that it was stored after all. Unless the note still waits for words of a photographed page, that page isn't
   * needed any more.
   */
  async save({ key, value }: NoteEntry, before: NoteModel | null, waitsForWords = false): Promise<void> {
    const draft = { ...value.toJson(), key, before: before?.toJson() };
    // Handed over together, so that nothing else comes between them.
    await Promise.all([
      this.preferences.setString("temp_note_key", before ? key : ""),
      this.preferences.setString("temp_note_value", JSON.stringify(draft)),
      waitsForWords || this.preferences.remove("bid_for_ocr"),
    ]);
  }

  async load(): Promise<LeftNote | null> {
    const text = await this.preferences.getString("temp_note_value");
    logDebug(() => `TempNoteLocalService.load() = ${text}`);
    if (!text) return null;
    try {
      const { key, before, ...map } = JSON.parse(text);
      const note = new KeyedRecord(String(key), NoteModel.fromJson(map));
      const isNew = !(await this.preferences.getString("temp_note_key"));
      return { note, isNew, before: before ? NoteModel.fromJson(before) : null };
    } catch (error) {
      logError("The note that was being written can't be read", error);
      return null;
    }
  }

  async clear(): Promise<void> {
    await Promise.all(
      ["temp_note_key", "temp_note_value", "bid_for_ocr"].map((key) => this.preferences.setString(key, "")),
    );
  }

  /** Keeps a picked picture on the disk: in memory it would go with the page. Answers with its path. */
  async keepPicture(picture: Blob): Promise<string> {
    const path = `${PICTURES}/${uniqueFileName("note", "jpg")}`;
    await this.files.write(path, picture);
    return path;
  }

  isPicked(path: string): boolean {
    return path.startsWith(`${PICTURES}/`);
  }

  /** Removes all that were picked and not stored. */
  removePictures(): Promise<void> {
    return this.files.remove(PICTURES);
  }
}
