import { locate } from "@/platform/locator";
import { PreferencesRepo } from "@/storage/PreferencesRepo";

export const exportFileFormats = ["txt", "md", "excel", "db"] as const;
export type ExportFileFormat = (typeof exportFileFormats)[number];

/** What the reader takes along of his books' notes, and as what kind of file. */
export interface ExportOptionsModel {
  containsNoteList: boolean;
  containsNoteItemPage: boolean;
  containsNoteItemDate: boolean;
  containsNoteItemType: boolean;
  fileFormat: ExportFileFormat;
  noteSortType: string;
}

const KEYS = {
  containsNoteList: "book_export_contains_note_list",
  containsNoteItemPage: "book_export_contains_note_item_page",
  containsNoteItemDate: "book_export_contains_note_item_date",
  containsNoteItemType: "book_export_contains_note_item_type",
  fileFormat: "book_export_file_format",
  noteSortType: "book_export_note_sort_type",
} as const satisfies Record<keyof ExportOptionsModel, string>;

export class LoadExportOptionsUseCase {
  constructor(private readonly preferences = locate(PreferencesRepo)) {}

  async call(): Promise<ExportOptionsModel> {
    const isOn = async (key: string) => (await this.preferences.getBool(key)) ?? true;
    const format = (await this.preferences.getString(KEYS.fileFormat))?.toLowerCase();
    return {
      containsNoteList: await isOn(KEYS.containsNoteList),
      containsNoteItemPage: await isOn(KEYS.containsNoteItemPage),
      containsNoteItemDate: await isOn(KEYS.containsNoteItemDate),
      containsNoteItemType: await isOn(KEYS.containsNoteItemType),
      fileFormat: exportFileFormats.find((each) => each === format) ?? "txt",
      noteSortType: (await this.preferences.getString(KEYS.noteSortType)) ?? "CREATED_AT_ASC",
    };
  }
}

export class SaveExportOptionsUseCase {
  constructor(private readonly preferences = locate(PreferencesRepo)) {}

  async call(options: ExportOptionsModel): Promise<void> {
    for (const [name, key] of Object.entries(KEYS)) {
      const value = options[name as keyof ExportOptionsModel];
      if (typeof value === "boolean") await this.preferences.setBool(key, value);
      else await this.preferences.setString(key, value);
    }
  }
}
