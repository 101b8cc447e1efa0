import { existsSync, readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import type { Plugin } from "vite";

const MODULE = "virtual:licences";

/** These run on the server alone: nobody gets them with the app. */
const SERVER = `@hono/node-server aws4fetch better-auth hono kysely libsql nodemailer pg web-push zod`.split(
  " ",
);

interface Notice {
  /** What it is about: "react 19.3.1". */
  names: string[];
  text: string;
}

/** What is shipped but comes from no package: its name, and the package that has the same terms. */
const OTHERS: Record<string, string> = { "tessdata_fast 4.1.0 (rus)": "tesseract.js" };

/** The notices that the packages of the app ask for, as a module for the page that shows them. */
export function licences(): Plugin {
  return {
    name: "licences",
    resolveId: (id) => (id === MODULE ? `\0${MODULE}` : undefined),
    load: (id) => (id === `\0${MODULE}` ? `export default ${JSON.stringify(collectNotices())}` : undefined),
  };
}

/** Packages whose notices are the same word by word stand together. */
function collectNotices(): Notice[] {
  const { dependencies } = readPackage(".");
  const packages = new Set(Object.keys(dependencies).filter((name) => !SERVER.includes(name)));
  const notices = new Map<string, string[]>();
  // Grows on the way, by what each of them brings along.
  for (const name of packages) {
    const folder = join("node_modules", name);
    // One that only some systems need is missing on the others.
    if (!existsSync(folder)) continue;
    const { version, license, dependencies = {} } = readPackage(folder);
    for (const other of Object.keys(dependencies)) packages.add(other);
    const file = readdirSync(folder).find((file) => /^licen[cs]e/i.test(file));
    const text = file ? readFileSync(join(folder, file), "utf8").trim() : String(license);
    const others = Object.keys(OTHERS).filter((other) => OTHERS[other] === name);
    notices.set(text, [...(notices.get(text) ?? []), `${name} ${version}`, ...others]);
  }
  return [...notices].map(([text, names]) => ({ names: names.sort(), text }));
}

function readPackage(folder: string) {
  return JSON.parse(readFileSync(join(folder, "package.json"), "utf8"));
}
