import { Hono } from "hono";
import { streamSSE } from "hono/streaming";
import type { ReaderEnv } from "../accounts/requireReader.ts";
import type { LiveNews } from "./LiveNews.ts";

const ALIVE_MS = 25_000;

/** A stream of words without data: whoever hears one asks for what is new. */
export function liveRoute(news: LiveNews) {
  return new Hono<ReaderEnv>().get("/", (c) => {
    // Proxies that gather an answer before they hand it on would keep every word to themselves.
    c.header("X-Accel-Buffering", "no");
    const { uid } = c.var;
    return streamSSE(c, async (stream) => {
      const tell = (event: string) => void stream.writeSSE({ event, data: "" });
      const stop = await news.listen(uid, c.req.query("device"), tell);
      stream.onAbort(stop);
      while (!stream.aborted) {
        tell("alive");
        await stream.sleep(ALIVE_MS);
      }
      stop();
    });
  });
}
