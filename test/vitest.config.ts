import { fileURLToPath } from "node:url";
import { defineConfig } from "vitest/config";

export default defineConfig({
  root: fileURLToPath(new URL("..", import.meta.url)),
  resolve: { alias: { "@": fileURLToPath(new URL("../src", import.meta.url)) } },
  test: {
    include: ["test/**/*.test.ts"],
    globalSetup: "test/sharedPages.ts",
    // Each has a browser of its own, which takes more than one core.
    maxWorkers: 4,
    testTimeout: 300_000,
    hookTimeout: 300_000,
    // A busy machine takes its time to show what it was asked for.
    expect: { poll: { timeout: 30_000 } },
  },
});
