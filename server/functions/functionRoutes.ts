import { Hono } from "hono";
import type { ReaderEnv } from "../accounts/requireReader.ts";
import type { ChangeLog } from "../changes/ChangeLog.ts";
import { TurnsOfEach } from "../guards/Turns.ts";
import { readMap } from "../readBody.ts";
import type { Backups } from "./Backups.ts";

/** What the app asks the server to do with the reader's data. Each answer tells whether it was done. */
export function functionRoutes(backups: Backups, changes: ChangeLog) {
  const turns = new TurnsOfEach(1);
  return new Hono<ReaderEnv>()
    .post("/backup_user_data", async (c) => {
      const reason = reasonOf(await readMap(c));
      await turns.take(c.var.uid, c.req.raw.signal, () => backups.keepData(c.var.uid, reason));
      return c.json({ success: true });
    })
    .post("/set_backup_zip_doc", async (c) =>
      c.json({ backupId: await backups.expectArchive(c.var.uid, reasonOf(await readMap(c))) }),
    )
    .post("/delete_deltas", async (c) => {
      await changes.delete(c.var.uid);
      return c.json({ success: true });
    });
}

const reasonOf = ({ device, reason }: Record<string, unknown>) => ({
  device: String(device ?? "").slice(0, 200),
  reason: String(reason ?? "").slice(0, 200),
});
