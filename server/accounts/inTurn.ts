import { createMiddleware } from "hono/factory";
import { TurnsOfEach } from "../guards/Turns.ts";
import type { ReaderEnv } from "./requireReader.ts";

/** Who asks for much leaves five sixths of the server's time to others. */
const REST = 5;

/** However much a reader's devices send and fetch at once, others hardly notice it. */
export function inTurn() {
  const turns = new TurnsOfEach(1, REST);
  return createMiddleware<ReaderEnv>(async (c, next) => {
    // Before its turn comes: a slow line would use that up.
    await c.req.text();
    await turns.take(c.var.uid, c.req.raw.signal, next);
  });
}
