import { fileURLToPath } from "node:url";
import { serve } from "@hono/node-server";
import { createServerApp } from "./app.ts";
import { openCloud } from "./openCloud.ts";
import { outsideRoutes } from "./outsideRoutes.ts";
import { readSettings } from "./settings.ts";

const settings = readSettings(process.env);
const { port } = settings;
const { routes } = await openCloud(settings);
const folder = fileURLToPath(new URL("../dist", import.meta.url));
const app = createServerApp(folder, settings, outsideRoutes(settings), routes);

const server = serve({ fetch: app.fetch, port }, () => {
  console.log(`\nVerolind is open at http://localhost:${port}\nStop it with Ctrl+C.`);
});
server.on("error", (error: NodeJS.ErrnoException) => {
  const taken = error.code === "EADDRINUSE";
  console.error(
    taken ? `Port ${port} is in use. Choose another one: PORT=${port + 1} npm start` : error.message,
  );
  process.exit(1);
});
