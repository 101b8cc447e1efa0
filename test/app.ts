import type { AddressInfo } from "node:net";
import { fileURLToPath } from "node:url";
import { serve } from "@hono/node-server";
import { createServerApp } from "../server/app";

export const builtApp = fileURLToPath(new URL("../dist", import.meta.url));

export interface RunningApp {
  /** The app's address, such as "http://localhost:40123". */
  url: string;
  stop(): Promise<void>;
}

/** Serves the built app by the real server. Port 0 is any free one; the same port again is the same app to a browser. */
export function startApp(folder = builtApp, port = 0): Promise<RunningApp> {
  const app = createServerApp(folder);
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
