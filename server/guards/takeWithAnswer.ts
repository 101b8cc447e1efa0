import type { ServerResponse } from "node:http";
import { finished } from "node:stream/promises";
import type { Context } from "hono";
import type { TurnsOfEach } from "./Turns.ts";

const SILENCE_MS = 30_000;

/**
 * Takes a turn that lasts until the client has the whole answer: so long it is held in memory. Who takes nothing of it for a
 * while gets no more.
 */
export function takeWithAnswer<R>(
  c: Context,
  turns: TurnsOfEach,
  name: string,
  work: () => Promise<R>,
): Promise<R> {
  return new Promise((resolve, reject) => {
    const workAndWait = async () => {
      resolve(await work());
      // There is none when tests ask the server directly.
      const answer: ServerResponse | undefined = c.env?.outgoing;
      answer?.setTimeout(SILENCE_MS);
      if (answer) await finished(answer).catch(() => {});
    };
    turns.take(name, c.req.raw.signal, workAndWait).catch(reject);
  });
}
