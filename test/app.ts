import { once } from "node:events";
import type { AddressInfo } from "node:net";
import { fileURLToPath } from "node:url";
import { serve } from "@hono/node-server";
import { Hono } from "hono";
import { createServerApp } from "../server/app";
import { outsideRoutes } from "../server/outside/outsideRoutes";
import type { FindAddress } from "../server/relay/askStore";
import { readSettings } from "../server/settings";

export interface RunningApp {
  /** The app's address, such as "http://localhost:40123". */
  url: string;
  stop(): Promise<void>;
}

export interface Options {
  /** The built app, `dist` when it is not given. */
  folder?: string;
  /** Where the book stores are. Without it, none can be reached. */
  findStore?: FindAddress;
  /** Accounts and what else the server keeps; none when it is not given. */
  api?: Hono;
  /** Any free one when it is not given. For a browser the same port is the same app. */
  port?: number;
  /** The server's settings. */
  env?: Record<string, string>;
}

/** Serves the built app by the real server. Web pictures may come from this machine too, where tests have theirs. */
export async function startApp({
  folder = fileURLToPath(new URL("../dist", import.meta.url)),
  port = 0,
  findStore = () => undefined,
  api = new Hono(),
  env,
}: Options = {}): Promise<RunningApp> {
  let app: Hono;
  const server = serve({ fetch: (...request) => app.fetch(...request), port });
  await once(server, "listening");
  const { port: found } = server.address() as AddressInfo;
  const settings = readSettings({ PORT: String(found), ...env });
  app = createServerApp(
    folder,
    settings,
    outsideRoutes(settings, () => true, findStore),
    api,
  );
  return {
    url: `http://localhost:${found}`,
    stop: () =>
      new Promise((stopped) => {
        server.close(() => stopped());
        if ("closeAllConnections" in server) server.closeAllConnections();
      }),
  };
}
