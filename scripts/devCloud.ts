import { getRequestListener } from "@hono/node-server";
import type { Plugin } from "vite";
import { createCloud } from "../server/cloud.ts";
import { openCloud } from "../server/openCloud.ts";
import { readSettings } from "../server/settings.ts";

/** While we develop, vite serves the app, and our server's routes answer beside it. */
export function devCloud(): Plugin {
  return {
    name: "dev-cloud",
    apply: "serve",
    async configureServer({ middlewares }) {
      if (process.env.VITEST) return;
      const cloud = createCloud().route("/", (await openCloud(readSettings())).routes);
      const answer = getRequestListener(cloud.fetch);
      middlewares.use((request, response, next) => {
        if (/^\/(picture\?|api\/)/.test(request.url ?? "")) void answer(request, response);
        else next();
      });
    },
  };
}
