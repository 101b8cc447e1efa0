import { readdirSync, readFileSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { brotliCompressSync, gzipSync } from "node:zlib";
import { build, type Plugin, type ResolvedConfig } from "vite";

const WORKER = "service-worker.js";
const PACKABLE = /\.(js|css|html|json|svg|wasm|txt|csv|webmanifest)$/;

/** Builds the app as readers get it, with its service worker, and compresses all files for the server. */
export function offlineBuild(): Plugin {
  let config: ResolvedConfig;
  return {
    name: "offline-build",
    apply: (_, { command, mode }) => command === "build" && mode === "production",
    config() {
      // A machine that runs servers may have set another one for them.
      process.env.NODE_ENV = "production";
    },
    configResolved(resolved) {
      config = resolved;
    },
    async writeBundle({ dir }) {
      await buildWorker(dir!, config);
      compressFiles(dir!);
    },
  };
}

/** Apart from the app: browsers take a service worker only in one piece, also where it shares code with the app. */
async function buildWorker(
  folder: string,
  { root, cacheDir, resolve, build: { target } }: ResolvedConfig,
): Promise<void> {
  await build({
    root,
    cacheDir,
    configFile: false,
    publicDir: false,
    logLevel: "warn",
    resolve: { alias: resolve.alias },
    build: {
      outDir: folder,
      emptyOutDir: false,
      target,
      rolldownOptions: {
        input: "src/serviceWorker.ts",
        output: { format: "iife", entryFileNames: WORKER },
      },
    },
  });
}

export function compressFiles(folder: string): void {
  for (const entry of readdirSync(folder, { recursive: true, withFileTypes: true })) {
    if (!entry.isFile() || !PACKABLE.test(entry.name)) continue;
    const path = join(entry.parentPath, entry.name);
    const content = readFileSync(path);
    writeFileSync(`${path}.br`, brotliCompressSync(content));
    writeFileSync(`${path}.gz`, gzipSync(content, { level: 9 }));
  }
}
