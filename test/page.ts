import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { build } from "vite";
import { type RunningApp, startApp } from "./app";

/**
 * Serves other pages of the project, such as "elements.html", built and delivered as the app is. Each is at `url`
 * plus its name. (A development server would load a page anew in the middle of its first test.)
 */
export async function startPage(file: string | string[], port?: number): Promise<RunningApp> {
  const folder = mkdtempSync(join(tmpdir(), "verolind-page-"));
  for (const input of [file].flat()) {
    await build({
      mode: "test",
      logLevel: "error",
      build: { outDir: folder, emptyOutDir: false, minify: false, rolldownOptions: { input } },
    });
  }
  try {
    return await startApp({ folder, port });
  } finally {
    // The server keeps what it serves in memory.
    rmSync(folder, { recursive: true });
  }
}
