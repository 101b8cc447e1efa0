import type { IncomingMessage, Server } from "node:http";

const MINUTE = 60_000;

/**
 * Node ends every request that takes longer than five minutes to arrive. Over a slow line, a reader's files need hours: only
 * silence ends them.
 */
export function allowSlowUploads(
  server: Server,
  { silenceMs = 15 * MINUTE, othersMs = 5 * MINUTE } = {},
): void {
  server.requestTimeout = 0;
  server.timeout = silenceMs;
  server.on("request", (request: IncomingMessage) => {
    if (request.url?.startsWith("/api/files/")) return;
    const timer = setTimeout(() => !request.complete && request.destroy(), othersMs);
    request.once("close", () => clearTimeout(timer));
  });
}
