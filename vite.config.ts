import { fileURLToPath } from "node:url";
import react from "@vitejs/plugin-react";
import { defineConfig } from "vitest/config";
import { devCloud } from "./scripts/devCloud.ts";
import { offlineBuild } from "./scripts/offlineBuild.ts";

export default defineConfig({
  plugins: [react(), offlineBuild(), devCloud()],
  resolve: { alias: { "@": fileURLToPath(new URL("./src", import.meta.url)) } },
  worker: { format: "es" },
  // The engine finds its .wasm file beside its own script; pre-bundling would move the script away.
  optimizeDeps: {
    exclude: ["@sqlite.org/sqlite-wasm"],
    // The packages that only the demos use are found at the start, too: one found later reloads the page.
    entries: ["**/*.html", "src/**/*.demo.tsx"],
  },
  build: { target: "es2022", assetsInlineLimit: 0 },
  test: { include: ["src/**/*.test.{ts,tsx}", "server/**/*.test.ts"], environment: "node" },
});
