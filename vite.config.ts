import { fileURLToPath } from "node:url";
import react from "@vitejs/plugin-react";
import { defineConfig } from "vitest/config";
import { devCloud } from "./scripts/devCloud.ts";
import { laterFiles } from "./scripts/laterFiles.ts";
import { licences } from "./scripts/licences.ts";
import { offlineBuild } from "./scripts/offlineBuild.ts";
import { recognitionFiles } from "./scripts/recognitionFiles.ts";
import { separateIcons } from "./scripts/separateIcons.ts";

export default defineConfig({
  plugins: [
    react(),
    separateIcons(),
    licences(),
    laterFiles(),
    recognitionFiles(),
    offlineBuild(),
    devCloud(),
  ],
  resolve: { alias: { "@": fileURLToPath(new URL("./src", import.meta.url)) } },
  // Each in one piece: WebKit runs a worker a second time when one of its parts imports it.
  worker: { format: "es", rolldownOptions: { output: { codeSplitting: false } } },
  // The engine finds its .wasm file beside its own script; pre-bundling would move the script away.
  optimizeDeps: {
    exclude: ["@sqlite.org/sqlite-wasm"],
    // The packages that only the demos use are found at the start, too: one found later reloads the page.
    entries: ["**/*.html", "src/**/*.demo.tsx", "src/**/*Worker.ts"],
  },
  build: {
    target: "es2022",
    assetsInlineLimit: 0,
    rolldownOptions: {
      output: {
        codeSplitting: {
          // All that the main page needs comes in one file; left alone, it would be a hundred.
          groups: [
            { name: "first", tags: ["$initial"], priority: 2 },
            { name: "main", test: /src\/app\/(main|home)\//, priority: 1 },
            // Each is a file of 300 bytes else.
            { name: "licences", test: /virtual:licences/ },
            { name: "icons", test: /^\0icon:/, minShareCount: 2 },
          ],
        },
      },
    },
  },
  test: {
    include: ["src/**/*.test.{ts,tsx}", "server/**/*.test.ts"],
    environment: "node",
    // A busy machine takes its time.
    testTimeout: 30_000,
    hookTimeout: 30_000,
    expect: { poll: { timeout: 10_000 } },
  },
});
