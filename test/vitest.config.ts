import { fileURLToPath } from "node:url";
import { defineConfig } from "vitest/config";

export default defineConfig({
  root: fileURLToPath(new URL("..", import.meta.url)),
  resolve: { alias: { "@": fileURLToPath(new URL("../src", import.meta.url)) } },
  test: {
    include: ["test/**/*.test.ts"],
    // Each has a browser of its own, which takes more than one core.
    maxWorkers: 4,
    // Browsers share a machine with whatever else it does: what fails there once is tried again before it stops a landing.
    retry: process.env.CI ? 1 : 0,
    testTimeout: 300_000,
    hookTimeout: 300_000,
    // A busy machine takes its time to show what it was asked for.
    expect: { poll: { timeout: 30_000 } },
  },
});
