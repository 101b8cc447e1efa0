import { existsSync, mkdirSync, mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { setTimeout } from "node:timers/promises";
import { build } from "vite";
import { type Options, type RunningApp, startApp } from "./app";

/**
 * Serves other pages of the project, such as "elements.html", built and delivered as the app is. Each is at `url`
 * plus its name. (A development server would load a page anew in the middle of its first test.)
 */
export async function startPage(
  file: string | string[],
  options?: Omit<Options, "folder">,
): Promise<RunningApp> {
  const inputs = [file].flat();
  if (process.env.SHARED_PAGES)
    return startApp({ ...options, folder: await buildOnce(inputs, process.env.SHARED_PAGES) });
  const folder = mkdtempSync(join(tmpdir(), "verolind-page-"));
  try {
    await buildPages(inputs, folder);
    return await startApp({ ...options, folder });
  } finally {
    // The server keeps what it serves in memory.
    rmSync(folder, { recursive: true });
  }
}

/** In the tests: the first that asks for these pages builds them, all others wait for that. */
async function buildOnce(inputs: string[], shared: string): Promise<string> {
  const folder = join(shared, inputs.join("+").replaceAll("/", "-"));
  const done = `${folder}.done`;
  try {
    mkdirSync(folder);
  } catch {
    while (!existsSync(done)) await setTimeout(100);
    return folder;
  }
  try {
    await buildPages(inputs, folder);
  } finally {
    writeFileSync(done, "");
  }
  return folder;
}

async function buildPages(inputs: string[], folder: string): Promise<void> {
  for (const input of inputs) {
    await build({
      mode: "test",
      logLevel: "error",
      // The style sheets are rewritten for older browsers, as the app's are.
      build: {
        outDir: folder,
        emptyOutDir: false,
        minify: false,
        cssMinify: true,
        rolldownOptions: { input },
      },
    });
  }
}
