import { postponeBackupRequest } from "@/backup/reminder/backupReminderTime";
import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { FileStore, storedPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { BookRepo } from "@/storage/books/BookRepo";
import { type ArchivedFile, writeZip } from "@/storage/copies/archive/writeZip";
import { ZipDataFolderUseCase } from "@/storage/copies/ZipDataFolderUseCase";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { SeriesRepo } from "@/storage/groups/SeriesRepo";
import { mapInSlices } from "@/storage/mapInSlices";
import { translate } from "@/text/texts";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { makeAndHandOver } from "@/ui/dialogs/handOverFile";
import type { BookExportInfo } from "./BookExportInfo";
import { BookExportInfoBuilder } from "./BookExportInfoBuilder";
import { exportFileName } from "./exportFileName";
import type { ExportFileFormat, ExportOptionsModel } from "./exportOptions";
import { makeWorkbook } from "./makeWorkbook";
import { NumberedNames } from "./NumberedNames";
import { nameInExport } from "./nameInExport";
import { sheetTable } from "./sheetTable";
import { renderMarkdownExport, renderTextExport } from "./textExport";
import { verolindSheet } from "./verolindSheet";

type Book = KeyedRecord<string, BookModel>;

/** Hands the reader's books to him as files. */
export class BookExporter {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly files = locate(FileStore),
    private readonly collections = locate(CollectionRepo),
    private readonly series = locate(SeriesRepo),
  ) {}

  /**
   * All of the shelf, or the given books. Answers whether the reader has taken the file; nothing when there is none, which he
   * is told.
   */
  async export(options: ExportOptionsModel, books?: readonly Book[]): Promise<boolean | undefined> {
    const isDatabase = options.fileFormat === "db";
    const result = await makeAndHandOver(async (tellShare) => {
      const file = isDatabase
        ? await locate(ZipDataFolderUseCase).call("Database.verolind", {
            includePreferences: true,
            tellShare,
          })
        : await this.write(options, books, tellShare);
      return file && { file, title: `${file.name.replaceAll(/[/.]/g, "_")}_${Date.now()}` };
    }, translate("export.failed"));
    const isTaken = result && result !== "dismissed";
    if (isTaken && isDatabase) await tellIfFailing(postponeBackupRequest);
    return isTaken;
  }

  /** Several files come as one archive, one alone as it is. */
  private async write(
    options: ExportOptionsModel,
    given?: readonly Book[],
    tellShare?: (share: number) => void,
  ): Promise<File | undefined> {
    const books = given ?? (await this.books.find());
    // Another device takes the whole shelf over, with its covers. A single book is there to be looked at.
    const covers = given ? [] : books.map(({ value }) => value.image);
    const infos = await new BookExportInfoBuilder(options).build(books);
    const ofNotes = infos.flatMap(({ images }) => images);
    const files =
      options.fileFormat === "excel"
        ? [await this.workbook(books, infos), ...(await this.images([...covers, ...ofNotes]))]
        : [...(await textFiles(options.fileFormat, infos)), ...(await this.images(ofNotes))];
    if (files.length < 2) return files[0] && new File([files[0].content], files[0].name);
    return new File([await writeZip(files, tellShare)], "Verolind.zip", { type: "application/zip" });
  }

  private async workbook(books: readonly Book[], infos: readonly BookExportInfo[]): Promise<ArchivedFile> {
    const noteSheets = infos
      .filter(({ notes }) => notes.length > 0)
      .map(({ title, notes }) => ({
        name: translate("export.excel.notesSheet", [title]),
        ...sheetTable(notes),
      }));
    const names = { collections: await namesIn(this.collections), series: await namesIn(this.series) };
    const sheets = [
      { name: translate("export.excel.booksSheet"), ...sheetTable(infos.map(({ book }) => book)) },
      ...noteSheets,
      verolindSheet(books, names),
    ];
    const name = exportFileName(infos.length === 1 ? infos[0]!.title : "");
    return { name: `${name}.xlsx`, content: await makeWorkbook(sheets) };
  }

  /** Pictures by the names that the texts and tables have for them. One that is missing is left out alone. */
  private async images(paths: readonly string[]): Promise<ArchivedFile[]> {
    const images: ArchivedFile[] = [];
    for (const path of new Set(paths.filter((path) => nameInExport(path) !== ""))) {
      try {
        images.push({ name: nameInExport(path), content: await this.files.read(storedPath(path)) });
      } catch (error) {
        logError(`The picture ${path} is left out`, error);
      }
    }
    return images;
  }
}

function textFiles(format: ExportFileFormat, infos: readonly BookExportInfo[]): Promise<ArchivedFile[]> {
  const render = format === "md" ? renderMarkdownExport : renderTextExport;
  const names = new NumberedNames(exportFileName);
  const encoder = new TextEncoder();
  return mapInSlices(infos, (info) => ({
    name: `${names.next(info.title)}.${format}`,
    content: encoder.encode(render(info)),
  }));
}

async function namesIn(groups: CollectionRepo | SeriesRepo): Promise<Map<string, string>> {
  return new Map((await groups.find()).map(({ key, value }) => [key, value.name]));
}
