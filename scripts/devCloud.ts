import { getRequestListener } from "@hono/node-server";
import type { Plugin } from "vite";
import { openCloud } from "../server/openCloud.ts";
import { outsideRoutes } from "../server/outside/outsideRoutes.ts";
import { loadSettings } from "../server/setup/loadSettings.ts";

/** While we develop, vite serves the app, and our server's routes answer beside it. */
export function devCloud(): Plugin {
  return {
    name: "dev-cloud",
    apply: "serve",
    async configureServer({ middlewares }) {
      if (process.env.VITEST) return;
      const settings = await loadSettings();
      const cloud = outsideRoutes(settings).route("/", (await openCloud(settings)).routes);
      const answer = getRequestListener(cloud.fetch);
      middlewares.use((request, response, next) => {
        if (/^\/(picture\?|api\/)/.test(request.url ?? "")) void answer(request, response);
        else next();
      });
    },
  };
}
