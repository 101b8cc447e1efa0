import { AppTab } from "@/platform/AppTab";
import type { SqlStatement } from "@/platform/database";
import { FileStore } from "@/platform/FileStore";
import { locate } from "@/platform/locator";
import { MainDatabase } from "../databases";
import { mainTable } from "../single/SingleRecordRepo";
import {
  imagesFolder,
  incomingDatabase,
  incomingDatabaseFile,
  incomingImages,
  joinedDatabase,
} from "./places";
import { whileCopiesRest } from "./whileCopiesRest";

/** What still has to be done with the pictures that came along with the present records. */
interface Mark {
  /** The pictures that were there before have to go first. */
  replacesAll: boolean;
}

/** Written together with the records of a restore or a merge: from then on they count, whatever happens. */
export function markIncomingImages(mark: Mark): SqlStatement {
  return { sql: mainTable.putSql, params: mainTable.putParams("restoring", { ...mark }) };
}

/**
 * Ends a restore or a merge that was cut short, before anybody looks at the data: the records decide whether its pictures
 * are taken or dropped. Answers what became of it, if there was one.
 */
export function finishReplacement(): Promise<"finished" | "undone" | null> {
  return whileCopiesRest(finishNow);
}

export async function finishNow(): Promise<"finished" | "undone" | null> {
  const files = locate(FileStore);
  const { databases } = locate(AppTab);
  const db = await locate(MainDatabase).database();
  // A failure has to end this: taken for "nothing to do", it would cost the reader all his pictures.
  const [row] = await db.query("select value from _main where key = 'restoring'");
  const isLeft = async () => (await files.filesBelow(incomingImages)).length > 0;
  const unused = [incomingDatabase, joinedDatabase];
  const hasLeftovers = (await databases.list()).some((name) => unused.includes(name)) || (await isLeft());

  if (row) {
    const mark: Mark = JSON.parse(row[0] as string);
    if (mark.replacesAll) {
      await files.remove(imagesFolder);
      await db.write([markIncomingImages({ replacesAll: false })]);
    }
    if (await isLeft()) await files.move(incomingImages, imagesFolder);
    await db.write([{ sql: "delete from _main where key = 'restoring'" }]);
  }
  await files.remove(incomingImages);
  await files.remove(incomingDatabaseFile);
  for (const name of unused) await databases.remove(name);
  if (row) return "finished";
  return hasLeftovers ? "undone" : null;
}
