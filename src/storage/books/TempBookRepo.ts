import { TempBookModel } from "@/model/books/TempBookModel";
import { JsonPreference } from "../JsonPreference";
import type { PreferencesRepo } from "../PreferencesRepo";

/** The book whose readings are being changed. It outlives a crash in the middle of that. */
export class TempBookRepo extends JsonPreference<TempBookModel> {
  constructor(preferences: PreferencesRepo) {
    super(preferences, "temp_book", TempBookModel);
  }
}
