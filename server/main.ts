import type { Server } from "node:http";
import { fileURLToPath } from "node:url";
import { serve } from "@hono/node-server";
import { createServerApp } from "./app.ts";
import { allowSlowUploads } from "./guards/allowSlowUploads.ts";
import { endWaiting } from "./guards/endWaiting.ts";
import { openCloud } from "./openCloud.ts";
import { outsideRoutes } from "./outside/outsideRoutes.ts";
import { checkStorage, findTroubles, isOpenHereOnly } from "./setup/checkServices.ts";
import { keepPrivate } from "./setup/keepPrivate.ts";
import { loadSettings } from "./setup/loadSettings.ts";
import { explainSetup } from "./setup/SetupError.ts";

const settings = await loadSettings();
keepPrivate(settings.data);
await explainSetup(() => checkStorage(settings));
const { port, host, address } = settings;
const { routes, close } = await explainSetup(() => openCloud(settings));
const folder = fileURLToPath(new URL("../dist", import.meta.url));
const app = createServerApp(folder, settings, outsideRoutes(settings), routes);

const server = serve({ fetch: app.fetch, port, hostname: host }, async () => {
  const place = isOpenHereOnly(settings) ? "" : `\nThe proxy in front finds it at port ${port}.`;
  console.log(`\nVerolind is open at ${address}${place}\nStop it with Ctrl+C.`);
  for (const trouble of await findTroubles(settings)) console.warn(`\n${trouble}`);
});
allowSlowUploads(server as Server);
endWaiting(server as Server);
for (const signal of ["SIGINT", "SIGTERM"] as const)
  process.once(signal, () => close().finally(() => process.exit()));
server.on("error", ({ code, message }: NodeJS.ErrnoException) => {
  const reasons: Record<string, string> = {
    EADDRINUSE: `Port ${port} is in use. Choose another one: PORT=${port + 1} npm start`,
    EACCES: `This user may not open port ${port}. Choose one above 1023: PORT=8080 npm start`,
    EADDRNOTAVAIL: `PORT: "${host}" is no address of this machine. Write ${port} alone, or 127.0.0.1:${port}`,
  };
  console.error(reasons[code ?? ""] ?? message);
  process.exit(1);
});
