import { readdirSync, readFileSync } from "node:fs";
import { dirname, join, relative, sep } from "node:path";
import { fileURLToPath } from "node:url";

/** From the ground up: each folder of "src" knows only those before it. */
const ROOMS =
  `text platform cloud model storage state ui reading notes timer books search stats sync account backup
  transfer settings app`.split(/\s+/);
const IMPORT = /(?:from|import)\s*\(?\s*"((?:@|\.{1,2})\/[^"]+)"/g;
/** Files that are no code may be read from anywhere. */
const IS_CODE = /^(src|server|scripts|test)\b/;

const root = fileURLToPath(new URL("..", import.meta.url));
const roomOf = (path) => ROOMS.indexOf(path.split(sep)[1]);
/** What only tests need. They bring rooms together that know nothing of each other. */
const isTest = (path) => /\.test\.tsx?$|[\\/]testing[\\/]/.test(path);
const folders = readdirSync(join(root, "src"), { withFileTypes: true }).filter((entry) =>
  entry.isDirectory(),
);
const faults = folders
  .filter(({ name }) => !ROOMS.includes(name))
  .map(({ name }) => `src/${name} has no place among the rooms: add it to ROOMS, and to the README`);
for (const name of readdirSync(join(root, "src"), { recursive: true })) {
  const path = join("src", name);
  if (!/\.tsx?$/.test(path) || roomOf(path) < 0 || isTest(path)) continue;
  for (const [, target] of readFileSync(join(root, path), "utf8").matchAll(IMPORT)) {
    const isFull = target.startsWith("@/");
    const found = isFull ? target.replace("@", "src") : relative(root, join(root, dirname(path), target));
    if (!IS_CODE.test(found)) continue;
    if (!found.startsWith("src") || roomOf(found) > roomOf(path) || isTest(found))
      faults.push(`${path} must not know ${found}`);
    else if (!isFull && roomOf(found) !== roomOf(path)) faults.push(`${path} names ${found} without "@/"`);
  }
}
if (faults.length > 0) {
  console.error(
    `Imports go one way, from the later rooms to the earlier ones, and never into "testing":\n${faults.join("\n")}`,
  );
  process.exit(1);
}
