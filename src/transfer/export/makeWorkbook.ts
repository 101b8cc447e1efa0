import type { Sheet } from "./sheetTable";

/** The file of a workbook. It is written apart from the page, which thousands of books would hold up. */
export async function makeWorkbook(name: string, sheets: readonly Sheet[]): Promise<File> {
  const worker = new Worker(new URL("./workbookWorker.ts", import.meta.url), { type: "module" });
  try {
    const bytes = await new Promise<BlobPart>((resolve, reject) => {
      worker.onmessage = ({ data }) => resolve(data);
      worker.onerror = (event) => reject(new Error(`The workbook can't be written: ${event.message}`));
      worker.postMessage(sheets);
    });
    const type = "application/vnd.openxmlformats-officedocument.spreadsheetml.sheet";
    return new File([bytes], name, { type });
  } finally {
    worker.terminate();
  }
}
