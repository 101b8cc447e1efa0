import { createHash } from "node:crypto";
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { fileURLToPath } from "node:url";
import { run } from "./run.mjs";

const PROJECT = fileURLToPath(new URL("..", import.meta.url));
const SOURCES = ["index.html", "package-lock.json", "vite.config.ts", "public", "scripts", "src"];
/** Says what the app was built from. Every build begins by emptying the folder, so one that was cut short has none. */
const BUILT = join(PROJECT, "dist/.built-from");

/** Builds the app, unless the last build was of the same files and settings. */
export function buildIfChanged() {
  const state = stateOfSources();
  if (existsSync(BUILT) && readFileSync(BUILT, "utf8") === state) return;
  console.log("Building the app ...");
  run("npm", "run", "--silent", "build", "--", "--logLevel=error");
  writeFileSync(BUILT, state);
}

function stateOfSources() {
  const hash = createHash("sha256");
  const settings = Object.entries(process.env).filter(([name]) => name.startsWith("VITE_"));
  hash.update(JSON.stringify(settings.sort()));
  for (const source of SOURCES) {
    const path = join(PROJECT, source);
    const names = statSync(path).isDirectory() ? readdirSync(path, { recursive: true }).sort() : [""];
    for (const name of names) {
      const { mtimeMs, size } = statSync(join(path, name));
      hash.update(`${source}/${name} ${mtimeMs} ${size}\n`);
    }
  }
  return hash.digest("hex");
}
