import { Hono } from "hono";
import type { ReaderEnv } from "../accounts/requireReader.ts";
import { Refusal } from "../Refusal.ts";
import { readMap } from "../readBody.ts";
import type { AccountRoom } from "../storage/AccountRoom.ts";

const KEPT_MS = 30 * 24 * 60 * 60 * 1000;
const MOST_LOGS = 200;

/** What devices tell about themselves and about changes that they could not send. */
export function diagnosticRoutes(room: AccountRoom) {
  return new Hono<ReaderEnv>()
    .put("/devices/:id", async (c) => {
      const { uid } = c.var;
      const id = readId(c.req.param("id"));
      const doc = JSON.stringify({ ...(await readMap(c)), updated_at: Date.now() });
      await room.storeRows(uid, async (db, takeRoom) => {
        await takeRoom([doc]);
        await db
          .insertInto("device")
          .values({ uid, id, doc })
          .onConflict((conflict) => conflict.columns(["uid", "id"]).doUpdateSet({ doc }))
          .execute();
      });
      return c.json({ ok: true });
    })
    .put("/fail-logs/:id", async (c) => {
      const { uid } = c.var;
      const id = readId(c.req.param("id"));
      const now = Date.now();
      const entry = {
        doc: JSON.stringify({ ...(await readMap(c)), uploaded_at: now }),
        expires_at: now + KEPT_MS,
      };
      await room.storeRows(uid, async (db, takeRoom) => {
        await takeRoom([entry.doc]);
        await db
          .insertInto("fail_log")
          .values({ uid, id, ...entry })
          .onConflict((conflict) => conflict.columns(["uid", "id"]).doUpdateSet(entry))
          .execute();
        await db
          .deleteFrom("fail_log")
          .where("uid", "=", uid)
          .where("id", "in", (query) =>
            query
              .selectFrom("fail_log")
              .select("id")
              .where("uid", "=", uid)
              .orderBy("expires_at", "desc")
              .limit(1_000_000)
              .offset(MOST_LOGS),
          )
          .execute();
      });
      return c.json({ ok: true });
    });
}

function readId(id: string): string {
  if (/\p{Cc}/u.test(id)) throw new Refusal(400, "invalid");
  return id.slice(0, 200);
}
