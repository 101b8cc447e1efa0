import { Hono } from "hono";
import { serveAppFiles } from "./appFiles.ts";
import { safetyHeaders } from "./headers.ts";
import type { ServerSettings } from "./settings.ts";

/** Everything that the server answers: what `routes` do, and the app that was built into `folder`. */
export function createServerApp(folder: string, settings: ServerSettings, ...routes: Hono[]): Hono {
  const headers = safetyHeaders(settings);
  const app = new Hono();
  app.use((c, next) => {
    // Before the answer is made: afterwards it would be made anew, with a copy of its whole content.
    for (const [name, value] of Object.entries(headers)) c.header(name, value);
    return next();
  });
  for (const part of routes) app.route("/", part);
  app.route("/", serveAppFiles(folder, headers));
  return app;
}
