/** One value with its name. Of a picture it is the path in the exported files. */
export interface ExportItem {
  label: string;
  value: string;
  isImage?: boolean;
}

/** The kinds of sections, in the order in which a table shows them. */
export const exportSectionIds = [
  "book_info",
  "read_info",
  "purchase_log",
  "rental_log",
  "note_info",
  "note_image",
  "note_comment",
] as const;
type ExportSectionId = (typeof exportSectionIds)[number];

export interface ExportSection {
  id: ExportSectionId;
  title: string;
  items: readonly ExportItem[];
}

export type ExportRow = readonly ExportSection[];

/** What an export tells of a book, in words. */
export interface BookExportInfo {
  title: string;
  book: ExportRow;
  notes: readonly ExportRow[];
  /** The stored paths of the notes' pictures. */
  images: readonly string[];
}
