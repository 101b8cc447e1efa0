import { afterEach, expect, test, vi } from "vitest";
import { BookModel } from "@/model/books/BookModel";
import { storedPath } from "@/platform/FileStore";
import * as share from "@/platform/share";
import { memoryServices } from "@/storage/testing/memoryServices";
import { BookExporter } from "./BookExporter";
import { LoadExportOptionsUseCase } from "./exportOptions";
import * as workbook from "./makeWorkbook";

afterEach(() => void vi.restoreAllMocks());

test("one book is saved as a table alone, the shelf as a table with its covers", async () => {
  const { books, files } = await memoryServices();
  const image = "verolind_data/images/books/1.jpg";
  await files.write(storedPath(image), "cover");
  const book = await books.addNew(new BookModel("Emma", { image }));
  vi.spyOn(workbook, "makeWorkbook").mockResolvedValue(new Blob(["table"]));
  vi.stubGlobal("navigator", {});
  const shareFiles = vi.spyOn(share, "shareFiles").mockResolvedValue("saved");
  const options = { ...(await new LoadExportOptionsUseCase().call()), fileFormat: "excel" } as const;
  await new BookExporter().export(options, [book]);
  await new BookExporter().export(options);
  expect(shareFiles.mock.calls.map(([[file]]) => file!.name)).toEqual(["Emma.xlsx", "Verolind.zip"]);
});
