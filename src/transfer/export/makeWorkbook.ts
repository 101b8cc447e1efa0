import type { Sheet } from "./sheetTable";

/** A workbook as a file. It is written apart from the page, which thousands of books would hold up. */
export async function makeWorkbook(sheets: readonly Sheet[]): Promise<Blob> {
  const worker = new Worker(new URL("./workbookWorker.ts", import.meta.url), { type: "module" });
  try {
    const bytes = await new Promise<BlobPart>((resolve, reject) => {
      worker.onmessage = ({ data }) => resolve(data);
      worker.onerror = (event) => reject(new Error(`The workbook can't be written: ${event.message}`));
      worker.postMessage(sheets);
    });
    return new Blob([bytes], { type: "application/vnd.openxmlformats-officedocument.spreadsheetml.sheet" });
  } finally {
    worker.terminate();
  }
}
