import { Hono } from "hono";
import { serveAppFiles } from "./appFiles";
import { safetyHeaders } from "./headers";

/** Everything that the server answers, for the app that was built into `folder`. */
export function createServerApp(folder: string): Hono {
  const app = new Hono();
  app.use(async (c, next) => {
    await next();
    for (const [name, value] of Object.entries(safetyHeaders)) c.header(name, value);
  });
  app.route("/", serveAppFiles(folder));
  return app;
}
