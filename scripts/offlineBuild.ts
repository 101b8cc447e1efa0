import { readdirSync, readFileSync, writeFileSync } from "node:fs";
import { join, relative, sep } from "node:path";
import { brotliCompressSync, gzipSync } from "node:zlib";
import type { Plugin } from "vite";
import { fingerprint } from "../server/fingerprint.ts";

const WORKER = "service-worker.js";
const PACKABLE = /\.(js|css|html|json|svg|wasm|txt|csv|webmanifest)$/;
const PACKED = /\.(br|gz)$/;

/** Builds the service worker, tells it which files the app consists of, and compresses them for the server. */
export function offlineBuild(): Plugin {
  return {
    name: "offline-build",
    apply: (_, { command, mode }) => command === "build" && mode === "production",
    buildStart() {
      this.emitFile({ type: "chunk", id: "src/serviceWorker.ts", fileName: WORKER });
    },
    writeBundle({ dir }) {
      finishBuild(dir!);
    },
  };
}

export function finishBuild(folder: string): void {
  const files = readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile() && !PACKED.test(entry.name))
    .map((entry) => join(entry.parentPath, entry.name))
    .sort();
  const addresses = files
    .filter((path) => path !== join(folder, WORKER))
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
