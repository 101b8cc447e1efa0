import { TempBookModel } from "@/model/TempBookModel";
import { logError } from "@/platform/log";
import type { PreferencesRepo } from "../PreferencesRepo";

const KEY = "temp_book";

/** The book whose readings are being changed. It outlives a crash in the middle of that. */
export class TempBookRepo {
  constructor(private readonly preferences: PreferencesRepo) {}

  /** Null when nothing was under way, and for what can't be read. */
  async load(): Promise<TempBookModel | null> {
    const text = await this.preferences.getString(KEY);
    if (!text) return null;
    try {
      return TempBookModel.fromJson(JSON.parse(text));
    } catch (error) {
      logError("The book that was being changed can't be read", error);
      return null;
    }
  }

  async save(book: TempBookModel): Promise<void> {
    await this.preferences.setString(KEY, JSON.stringify(TempBookModel.toJson(book)));
  }

  async clear(): Promise<void> {
    await this.preferences.setString(KEY, "");
  }
}
