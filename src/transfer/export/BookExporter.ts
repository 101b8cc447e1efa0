import { zipSync } from "fflate";
import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { FileStore, storedPath } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { shareFiles } from "@/platform/share";
import { CheckLock } from "@/state/CheckLock";
import { BookRepo } from "@/storage/books/BookRepo";
import { CollectionRepo } from "@/storage/groups/CollectionRepo";
import { SeriesRepo } from "@/storage/groups/SeriesRepo";
import { translate } from "@/text/texts";
import type { BookExportInfo } from "./BookExportInfo";
import { BookExportInfoBuilder } from "./BookExportInfoBuilder";
import { exportFileName } from "./exportFileName";
import type { ExportFileFormat, ExportOptionsModel } from "./exportOptions";
import { makeWorkbook } from "./makeWorkbook";
import { NumberedNames } from "./NumberedNames";
import { sheetTable } from "./sheetTable";
import { renderMarkdownExport, renderTextExport } from "./textExport";
import { verolindSheet } from "./verolindSheet";

type Book = KeyedRecord<string, BookModel>;

const IMAGES = "verolind_data/images/";

/** Hands the reader's books to him as files. */
export class BookExporter {
  constructor(
    private readonly books = locate(BookRepo),
    private readonly files = locate(FileStore),
    private readonly collections = locate(CollectionRepo),
    private readonly series = locate(SeriesRepo),
  ) {}

  /** All of the shelf, or the given books. Answers whether the reader has taken the files. */
  async export(options: ExportOptionsModel, books?: readonly Book[]): Promise<boolean> {
    const exported = books ?? (await this.books.find());
    const infos = await new BookExportInfoBuilder(options).build(exported);
    const { fileFormat } = options;
    const written =
      fileFormat === "excel" ? [await this.workbook(exported, infos)] : textFiles(fileFormat, infos);
    const file = await this.packed([...written, ...(await this.images(infos))]);
    if (!file) return false;
    const title = `${file.name.replaceAll(/[/.]/g, "_")}_${Date.now()}`;
    const result = await CheckLock.instance.suspendWhile(() => shareFiles([file], { title }));
    return result !== "dismissed";
  }

  private async workbook(books: readonly Book[], infos: readonly BookExportInfo[]): Promise<File> {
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
      verolindSheet(
        books.map(({ value }) => value),
        names,
      ),
    ];
    return makeWorkbook(`${exportFileName(infos.length === 1 ? infos[0]!.title : "")}.xlsx`, sheets);
  }

  /** One file alone stays as it is. */
  private async packed(files: readonly File[]): Promise<File | undefined> {
    if (files.length < 2) return files[0];
    const contents = files.map(async (file) => [file.name, new Uint8Array(await file.arrayBuffer())]);
    const archive = zipSync(Object.fromEntries(await Promise.all(contents)), { level: 0 });
    return new File([archive], "Verolind.zip", { type: "application/zip" });
  }

  /** The pictures of the notes, by the names that the notes have for them. One that is missing is left out alone. */
  private async images(infos: readonly BookExportInfo[]): Promise<File[]> {
    const paths = new Set(infos.flatMap(({ images }) => images).filter((path) => path.startsWith(IMAGES)));
    const images: File[] = [];
    for (const path of paths) {
      try {
        const image = await this.files.read(storedPath(path));
        images.push(new File([image], path.slice(IMAGES.length), { type: image.type }));
      } catch (error) {
        logError(`The picture ${path} is left out`, error);
      }
    }
    return images;
  }
}

function textFiles(format: ExportFileFormat, infos: readonly BookExportInfo[]): File[] {
  const [render, type] = format === "md" ? [renderMarkdownExport, "markdown"] : [renderTextExport, "plain"];
  const names = new NumberedNames(exportFileName);
  return infos.map(
    (info) => new File([render(info)], `${names.next(info.title)}.${format}`, { type: `text/${type}` }),
  );
}

async function namesIn(groups: CollectionRepo | SeriesRepo): Promise<Map<string, string>> {
  return new Map((await groups.find()).map(({ key, value }) => [key, value.name]));
}
