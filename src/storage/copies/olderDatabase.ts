import { sha256Hex } from "@/model/sha256Hex";
import { AppTab } from "@/platform/AppTab";
import { documentsPath, FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { logDebug, logError } from "@/platform/log";
import { MainDatabase } from "../databases";
import { dataFolder } from "./places";

/** Where the oldest versions kept the database, and where later ones did: as a plain file. */
const OLDEST = `${documentsPath}/verolind.db`;
const OLDER = `${dataFolder}/verolind.db`;
/** Says that the older database needs no move: it is a mere copy of the present one, or was taken over already. */
const CHECKSUM = `${dataFolder}/checksum`;
/** Lies there while an older version was writing such a copy. */
const BEING_COPIED = `${documentsPath}/verolind_copy_in_progress`;

/** Runs before a database is opened: what stands there now is never overwritten. */
export async function moveOldDatabaseFile(): Promise<void> {
  const files = locate(FileStore);
  if (!(await files.exists(OLDEST)) || (await files.exists(OLDER))) return;
  const isInUse = (await locate(AppTab).databases.list()).includes(locate(MainDatabase).path);
  if (isInUse) logDebug(`${OLDEST} stays where it is: there is a newer database`);
  else await files.move(OLDEST, OLDER);
}

/** The database of an older version that is still to be taken over. Mere copies are removed. */
export async function findOlderDatabase(): Promise<File | null> {
  const files = locate(FileStore);
  const isCopy = (await files.hasMark(BEING_COPIED)) || (await isTakenOver());
  if (!isCopy) return (await files.exists(OLDER)) ? files.read(OLDER) : null;
  for (const path of [OLDER, CHECKSUM, BEING_COPIED]) await files.remove(path);
  return null;
}

export async function putOlderDatabaseAside(): Promise<void> {
  const files = locate(FileStore);
  try {
    await files.move(OLDER, `${dataFolder}/old_${Date.now()}_verolind.db`);
  } catch (error) {
    logError("e =", error);
    // Else the next start would put it over everything that is entered from now on.
    await files.write(CHECKSUM, await digest());
  }
}

async function isTakenOver(): Promise<boolean> {
  const files = locate(FileStore);
  if (!(await files.exists(CHECKSUM)) || !(await files.exists(OLDER))) return false;
  return (await (await files.read(CHECKSUM)).text()) === (await digest());
}

async function digest(): Promise<string> {
  return sha256Hex(await (await locate(FileStore).read(OLDER)).text());
}
