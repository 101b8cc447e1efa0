import type { BookType } from "@/model/books/BookType";
import type { ReadStatus } from "@/model/books/ReadStatus";
import type { SearchLanguage } from "@/model/settings/settingsOptions";
import type { TextKey } from "@/text/textKeys";
import type { ImportDateFormat } from "../ImportDateFormat";
import type { ImportedBook, ImportRow } from "../ImportRow";
import type { ColumnMap } from "../ImportTable";

/** The files that one app or service writes. */
export interface CsvImportSource {
  /** The key of its name. */
  title: TextKey;
  /** Asks for the file; without one, the name of the app is told. */
  fileTitle?: TextKey;
  /** All of these columns have to be in the file. */
  columns: ColumnMap;
  /** These are not in files of older versions. */
  newerColumns?: ColumnMap;
  /** What its words mean, as far as they are known. */
  bookTypes?: Readonly<Record<string, BookType>>;
  statuses?: Readonly<Record<string, ReadStatus>>;
  /** How its dates are mostly written; nothing when it has none. */
  dateFormat?: ImportDateFormat;
  /** A file that shows how a table has to look. */
  sampleFile?: string | undefined;
  /** Whose book stores know its covers; those of the reader's language when not given. */
  coverLanguage?: SearchLanguage;
  /** Whether it comes as a workbook in place of a plain table. */
  isWorkbook?: boolean;
  read(row: ImportRow): ImportedBook;
  /** For files in which a book can have several rows. */
  join?(books: readonly ImportedBook[]): ImportedBook[];
}
