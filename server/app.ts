import { Hono } from "hono";
import { serveAppFiles } from "./appFiles.ts";
import { createCloud } from "./cloud.ts";
import { safetyHeaders } from "./headers.ts";

/** Everything that the server answers, for the app that was built into `folder`. Without `api` there are no accounts. */
export function createServerApp(folder: string, cloud = createCloud(), api?: Hono): Hono {
  const app = new Hono();
  app.use((c, next) => {
    // Before the answer is made: afterwards it would be made anew, with a copy of its whole content.
    for (const [name, value] of Object.entries(safetyHeaders)) c.header(name, value);
    return next();
  });
  app.route("/", cloud);
  if (api) app.route("/", api);
  app.route("/", serveAppFiles(folder));
  return app;
}
