import { Hono } from "hono";
import type { ReaderEnv } from "../accounts/requireReader.ts";
import { readMap } from "../readBody.ts";
import type { Limits } from "../settings.ts";
import { type Change, type ChangeLog, idOf, type SentChange } from "./ChangeLog.ts";
import type { LiveNews } from "./LiveNews.ts";

const MOST_AT_ONCE = 500;

type Result = { id: string; uploaded_at: number } | { id: string; error: "invalid" | "too-large" | "held" };

export function changeRoutes(log: ChangeLog, news: LiveNews, limits: Limits) {
  return new Hono<ReaderEnv>()
    .post("/", async (c) => {
      const { changes } = await readMap(c);
      if (!Array.isArray(changes) || changes.length > MOST_AT_ONCE) return c.json({ error: "invalid" }, 400);
      const { accepted, results, sender } = sift(changes, limits.change);
      if (accepted.length > 0) {
        const taken = await log.take(c.var.uid, accepted);
        for (const result of results) {
          if (!("error" in result)) result.uploaded_at = taken.times.get(result.id)!;
        }
        news.ring(c.var.uid, "changes", taken, sender);
      }
      return c.json({ results });
    })
    .get("/", async (c) => {
      const { after = "0", before, limit: asked = "100" } = c.req.query();
      const range = {
        after: Number(after),
        before: before === undefined ? undefined : Number(before),
        limit: Math.min(Number(asked), MOST_AT_ONCE),
      };
      const areNumbers = Object.values(range).every(
        (value) => value === undefined || Number.isSafeInteger(value),
      );
      if (!areNumbers || range.limit < 1) return c.json({ error: "invalid" }, 400);
      const { docs } = await log.read(c.var.uid, range);
      return c.body(jsonList(docs), 200, { "Content-Type": "application/json" });
    })
    .get("/count", async (c) => c.json({ count: await log.count(c.var.uid) }))
    .get("/last", async (c) => c.json({ time: await log.lastTime(c.var.uid) }))
    .delete("/", async (c) => {
      const until = Number(c.req.query("until"));
      if (!Number.isSafeInteger(until)) return c.json({ error: "invalid" }, 400);
      await log.delete(c.var.uid, until);
      return c.json({ ok: true });
    });
}

function jsonList(docs: Buffer[]): Buffer<ArrayBuffer> {
  const parts = docs.flatMap((doc, index) => (index === 0 ? [doc] : [COMMA, doc]));
  return Buffer.concat([Buffer.from('{"changes":['), ...parts, Buffer.from("]}")]);
}

const COMMA = Buffer.from(",");

/** After a refused change of a record, its later ones are held back: they would build on what nobody has. */
function sift(changes: unknown[], largest: number) {
  const accepted: SentChange[] = [];
  let sender: string | undefined;
  const results: Result[] = [];
  const refused = new Set<string>();
  for (const change of changes) {
    const record = `${(change as Change)?.type}_${(change as Change)?.model_key}`;
    if (!isChange(change)) {
      refused.add(record);
      results.push({ id: "", error: "invalid" });
      continue;
    }
    const id = idOf(change);
    const { uploaded_at: _, ...sent } = change;
    const text = JSON.stringify(sent);
    if (refused.has(record)) results.push({ id, error: "held" });
    else if (Buffer.byteLength(text) > largest) {
      refused.add(record);
      results.push({ id, error: "too-large" });
    } else {
      accepted.push({ id, text });
      sender ??= change.did;
      results.push({ id, uploaded_at: 0 });
    }
  }
  return { accepted, results, sender };
}

function isChange(value: unknown): value is Change {
  if (typeof value !== "object" || value === null) return false;
  const { did, created_at } = value as Change;
  // PostgreSQL takes no others.
  return typeof did === "string" && /^[^\p{Cc}\p{Cs}]{1,100}$/u.test(did) && Number.isSafeInteger(created_at);
}
