import type { AddressInfo } from "node:net";
import { fileURLToPath } from "node:url";
import { serve } from "@hono/node-server";
import type { Hono } from "hono";
import { createServerApp } from "../server/app";
import { createCloud } from "../server/cloud";
import type { FindAddress } from "../server/relay/askStore";

export interface RunningApp {
  /** The app's address, such as "http://localhost:40123". */
  url: string;
  stop(): Promise<void>;
}

interface Options {
  /** The built app, `dist` when it is not given. */
  folder?: string;
  /** Where the book stores are. Without it, none can be reached. */
  findStore?: FindAddress;
  /** Accounts and what else the server keeps; none when it is not given. */
  api?: Hono;
  /** Any free one when it is not given. For a browser the same port is the same app. */
  port?: number;
}

/** Serves the built app by the real server. Web pictures may come from this machine too, where tests have theirs. */
export function startApp({
  folder,
  port = 0,
  findStore = () => undefined,
  api,
}: Options = {}): Promise<RunningApp> {
  const app = createServerApp(
    folder ?? fileURLToPath(new URL("../dist", import.meta.url)),
    createCloud(() => true, findStore),
    api,
  );
  return new Promise((resolve, reject) => {
    const server = serve({ fetch: app.fetch, port }, (address: AddressInfo) =>
      resolve({
        url: `http://localhost:${address.port}`,
        stop: () =>
          new Promise((stopped) => {
            server.close(() => stopped());
            if ("closeAllConnections" in server) server.closeAllConnections();
          }),
      }),
    );
    server.on("error", reject);
  });
}
