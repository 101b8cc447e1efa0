import { fileURLToPath } from "node:url";
import { serve } from "@hono/node-server";
import { createServerApp } from "./app.ts";

const port = Number(process.env.PORT || 8080);
const app = createServerApp(fileURLToPath(new URL("../dist", import.meta.url)));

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
