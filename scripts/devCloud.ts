import { getRequestListener } from "@hono/node-server";
import type { Plugin } from "vite";
import { createCloud } from "../server/cloud.ts";

/** While we develop, vite serves the app, and our server's routes answer beside it. */
export function devCloud(): Plugin {
  return {
    name: "dev-cloud",
    configureServer({ middlewares }) {
      const answer = getRequestListener(createCloud().fetch);
      middlewares.use((request, response, next) => {
        if (request.url?.startsWith("/picture?")) void answer(request, response);
        else next();
      });
    },
  };
}
