import { createMiddleware } from "hono/factory";
import { TurnsOfEach } from "../Turns.ts";
import type { ReaderEnv } from "./requireReader.ts";

/** The content of so many requests of one reader is held in memory. */
const MOST_AT_ONCE = 8;
/** Who asks for much leaves nine tenths of the server's time to others. */
const REST = 5;

/** However much a reader's devices send and fetch at once, others hardly notice it. */
export function inTurn() {
  const places = new TurnsOfEach(MOST_AT_ONCE);
  const turns = new TurnsOfEach(1, REST);
  return createMiddleware<ReaderEnv>((c, next) => {
    const { signal } = c.req.raw;
    return places.take(c.var.uid, signal, async () => {
      // Before its turn comes: a slow line would use that up.
      await c.req.text();
      await turns.take(c.var.uid, signal, next);
    });
  });
}
