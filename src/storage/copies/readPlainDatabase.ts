import { isJsonMap } from "@/model/JsonMap";
import type { RecordKey } from "@/model/KeyedRecord";
import { translate } from "@/text/texts";
import type { MainDatabase } from "../databases";
import { columnsAnew } from "../prepareTables";
import { BackupFileError } from "./BackupFileError";
import { integerStores, singleRecords, textStores } from "./storeLists";

interface PlainRecord {
  store: string;
  key: RecordKey;
  /** A map, but for one record that was a mere text. */
  value: unknown;
}

/**
 * Takes the records of an older database, which was a plain text with one record a line. Of a damaged one it takes nothing:
 * nobody could tell what is missing.
 */
export async function readPlainDatabase(
  content: Blob,
  target: MainDatabase,
  tellShare: (share: number) => void = () => {},
): Promise<void> {
  const lines = (await content.text()).split("\n").filter((line) => line.trim() !== "");
  const records = lines.map(readRecord);
  if (records.length === 0) throw unreadable();

  const db = await target.database();
  for (const [index, table] of target.tables.entries()) {
    const taken = records.filter((record) => record.store === table.name && isTaken(record));
    const rows = taken.map(({ key, value }) => columnsAnew(table, key, JSON.stringify(value)));
    if (rows.length > 0) await db.writeMany(table.putSql, rows);
    tellShare((index + 1) / target.tables.length);
  }
}

function isTaken({ store, key }: PlainRecord): boolean {
  if (store === "_main") return [...singleRecords, "version"].includes(String(key));
  return integerStores.includes(store) || textStores.includes(store);
}

function readRecord(line: string): PlainRecord {
  try {
    const record: unknown = JSON.parse(line);
    if (isJsonMap(record) && "store" in record && "key" in record && "value" in record) {
      return record as unknown as PlainRecord;
    }
  } catch {
    // Said below.
  }
  throw unreadable();
}

const unreadable = () => new BackupFileError(translate("import.error.noDatabaseInZip"));
