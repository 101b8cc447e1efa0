import { readZip, type ZipEntry } from "@/storage/copies/archive/readZip";
import { readWorkbook } from "./readWorkbook";

interface SavedTable {
  records: string[][];
  /** What came along, by the names that the table has for it. */
  pictures: readonly ZipEntry[];
}

const MOST_BYTES = 64 * 2 ** 20;

/** Reads a workbook that comes alone, or in an archive with its pictures, which may have been unpacked and packed anew. */
export async function readSavedTable(file: Blob): Promise<SavedTable> {
  // A workbook is an archive itself, but not always one of the strictest kind.
  const entries = await readZip(file).catch(() => []);
  const table = entries.find(({ name }) => /(^|\/)[^./][^/]*\.xlsx$/i.test(name));
  const { size } = table ?? file;
  if (size > MOST_BYTES) throw new RangeError(`${size} bytes are too many`);
  const content = table ? new Response(await table.read()) : file;
  const records = readWorkbook(new Uint8Array(await content.arrayBuffer()));
  const folder = table?.name.replace(/[^/]*$/, "") ?? "";
  const beside = entries.filter(({ name }) => name.startsWith(folder));
  return { records, pictures: beside.map((entry) => ({ ...entry, name: entry.name.slice(folder.length) })) };
}
