import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { build } from "vite";
import { type RunningApp, startApp } from "./app";

/**
 * Serves another page of the project, such as "elements.html", built and delivered as the app is. The page is at
 * `url` plus its name. (A development server would load a page anew in the middle of its first test.)
 */
export async function startPage(file: string, port?: number): Promise<RunningApp> {
  const folder = mkdtempSync(join(tmpdir(), "verolind-page-"));
  await build({
    mode: "test",
    logLevel: "error",
    build: { outDir: folder, emptyOutDir: true, minify: false, rolldownOptions: { input: file } },
  });
  try {
    return await startApp({ folder, port });
  } finally {
    // The server keeps what it serves in memory.
    rmSync(folder, { recursive: true });
  }
}
