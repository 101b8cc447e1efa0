import { readdirSync, readFileSync, writeFileSync } from "node:fs";
import { join, relative, sep } from "node:path";
import { brotliCompressSync, gzipSync } from "node:zlib";
import { build, type Plugin, type ResolvedConfig } from "vite";
import { fingerprint } from "../server/fingerprint.ts";

const WORKER = "service-worker.js";
/** Large files that the worker keeps when they are first used, and doesn't need to know before. */
const LATER = join("assets", "later");
const PACKABLE = /\.(js|css|html|json|svg|wasm|txt|csv|webmanifest)$/;
const PACKED = /\.(br|gz)$/;

/** Builds the service worker, tells it which files the app consists of, and compresses them for the server. */
export function offlineBuild(): Plugin {
  let config: ResolvedConfig;
  return {
    name: "offline-build",
    apply: (_, { command, mode }) => command === "build" && mode === "production",
    configResolved(resolved) {
      config = resolved;
    },
    async writeBundle({ dir }) {
      await buildWorker(dir!, config);
      finishBuild(dir!);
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

export function finishBuild(folder: string): void {
  const files = readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile() && !PACKED.test(entry.name))
    .map((entry) => join(entry.parentPath, entry.name))
    .sort();
  const addresses = files
    .filter((path) => path !== join(folder, WORKER) && !path.startsWith(join(folder, LATER)))
    .map((path) => [
      encodeURI(`/${relative(folder, path).split(sep).join("/")}`),
      fingerprint(readFileSync(path)),
    ]);

  const worker = join(folder, WORKER);
  const code = readFileSync(worker, "utf8").replace(/^const BUILT_FILES=.*\n/, "");
  writeFileSync(worker, `const BUILT_FILES=${JSON.stringify(Object.fromEntries(addresses))};\n${code}`);

  for (const path of files.filter((path) => PACKABLE.test(path))) {
    const content = readFileSync(path);
    writeFileSync(`${path}.br`, brotliCompressSync(content));
    writeFileSync(`${path}.gz`, gzipSync(content, { level: 9 }));
  }
}
