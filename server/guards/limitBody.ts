import { bodyLimit } from "hono/body-limit";

/** For what is held in memory: so many bytes and no more. */
export const limitBody = (maxSize: number) =>
  bodyLimit({ maxSize, onError: (c) => c.json({ error: "too-large" }, 413) });
