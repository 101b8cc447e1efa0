import { createServer, request } from "node:http";
import type { AddressInfo } from "node:net";
import { text } from "node:stream/consumers";
import { expect, test } from "vitest";
import { allowSlowUploads } from "./allowSlowUploads.ts";

/** Sends a byte every 50 ms, and tells how many arrived: -1 when the server hung up. */
function upload(port: number, path: string, pauses: number[]): Promise<number> {
  return new Promise((resolve) => {
    const sent = request({ port, path, method: "PUT", headers: { "Content-Length": pauses.length } });
    sent.on("response", async (answer) =>
      resolve(answer.statusCode === 200 ? Number(await text(answer)) : -1),
    );
    sent.on("error", () => resolve(-1));
    const send = async () => {
      for (const pause of pauses) {
        await new Promise((rest) => setTimeout(rest, pause));
        sent.write("x");
      }
      sent.end();
    };
    void send();
  });
}

test("an upload takes as long as it takes, unless it falls silent; nothing else may", async () => {
  // Five minutes, but shorter.
  const limits = { requestTimeout: 300, headersTimeout: 300, connectionsCheckingInterval: 50 };
  const server = createServer(limits, (incoming, answer) => {
    text(incoming).then(
      ({ length }) => answer.end(String(length)),
      () => {},
    );
  });
  allowSlowUploads(server, { silenceMs: 500, othersMs: 300 });
  await new Promise<void>((listening) => server.listen(0, listening));
  const { port } = server.address() as AddressInfo;
  const steady = Array(20).fill(50);
  const results = await Promise.all([
    upload(port, "/api/files/db/1", steady),
    upload(port, "/api/files/db/1", [50, 1500]),
    upload(port, "/api/changes", steady),
    upload(port, "/api/changes", [50, 50]),
  ]);
  server.close();
  expect(results).toEqual([20, -1, -1, 2]);
});
