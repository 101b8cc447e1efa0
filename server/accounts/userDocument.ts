import { Hono } from "hono";
import type { Kysely } from "kysely";
import type { LiveNews } from "../changes/LiveNews.ts";
import { Refusal } from "../Refusal.ts";
import { type JsonMap, readMap, refuseDeep } from "../readBody.ts";
import type { Tables } from "../storage/tables.ts";
import type { ReaderEnv } from "./requireReader.ts";

/** Many small edits could make it so large that each next one halts the server. */
const MOST_CHARACTERS = 1_000_000;

/** What the app knows about its reader, settings included. */
export function userDocument(db: Kysely<Tables>, news: LiveNews) {
  return new Hono<ReaderEnv>()
    .get("/", async (c) => {
      const doc = await read(db, c.var.uid);
      return doc === null
        ? c.json({ error: "no-document" }, 404)
        : c.body(doc, 200, { "Content-Type": "application/json" });
    })
    .put("/", async (c) => {
      const doc = await readMap(c);
      await write(db, news, c.var.uid, c.req.header("Device"), () => doc);
      return c.json({ ok: true });
    })
    .patch("/", async (c) => {
      const fields = await readMap(c);
      // Of two devices that replace the account's data at once, the second one has to notice.
      const expected = c.req.query("dbVersion");
      let isChanged = false;
      const isWritten = await write(db, news, c.var.uid, c.req.header("Device"), (doc) => {
        isChanged = doc !== null && expected !== undefined && Number(doc.dbVersion ?? 0) !== Number(expected);
        return isChanged ? null : doc && withFields(doc, fields);
      });
      if (isChanged) return c.json({ error: "changed" }, 409);
      return isWritten ? c.json({ ok: true }) : c.json({ error: "no-document" }, 404);
    });
}

export async function read(db: Kysely<Tables>, uid: string): Promise<string | null> {
  const row = await db.selectFrom("cloud_user").select("doc").where("uid", "=", uid).executeTakeFirst();
  return row?.doc ?? null;
}

/** Whether there is a document afterwards: an edit that gives none changes nothing. */
export async function write(
  db: Kysely<Tables>,
  news: LiveNews,
  uid: string,
  device: string | undefined,
  edit: (doc: JsonMap | null) => JsonMap | null,
): Promise<boolean> {
  const times = await db.transaction().execute(async (transaction) => {
    const before = await transaction
      .updateTable("cloud_user")
      // Writes nothing new, but keeps all others waiting until this is done.
      .set(({ ref }) => ({ doc_time: ref("doc_time") }))
      .where("uid", "=", uid)
      .returning(["doc", "doc_time"])
      .executeTakeFirstOrThrow();
    const edited = edit(before.doc === null ? null : JSON.parse(before.doc));
    if (!edited) return null;
    const now = Math.max(Date.now(), before.doc_time + 1);
    const doc = JSON.stringify({ ...edited, uid });
    if (doc.length > MOST_CHARACTERS) throw new Refusal(413, "too-large");
    await transaction.updateTable("cloud_user").set({ doc, doc_time: now }).where("uid", "=", uid).execute();
    return { before: before.doc_time, now };
  });
  if (times) news.ring(uid, "user", times, device);
  return times !== null;
}

/** Each key may be a path: "settings.theme". */
function withFields(doc: JsonMap, fields: JsonMap): JsonMap {
  const changed = structuredClone(doc);
  for (const [path, value] of Object.entries(fields)) {
    const keys = path.split(".");
    if (keys.includes("__proto__")) continue;
    const last = keys.pop()!;
    let owner = changed;
    for (const key of keys) {
      if (!Object.hasOwn(owner, key) || !isMap(owner[key])) owner[key] = {};
      owner = owner[key] as JsonMap;
    }
    owner[last] = value;
  }
  refuseDeep(changed);
  return changed;
}

const isMap = (value: unknown): value is JsonMap =>
  typeof value === "object" && value !== null && !Array.isArray(value);
