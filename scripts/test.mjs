import { spawnSync } from "node:child_process";
import { existsSync, mkdtempSync, readFileSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { installPackages } from "./installPackages.mjs";
import { run } from "./run.mjs";

// A machine that runs servers may have set another one for them.
process.env.NODE_ENV = "test";
if (process.getuid?.() === 0 && !isOpenToOthers(tmpdir())) process.env.TMPDIR = "/tmp";

installPackages();
await installChromium();
await installPostgres();

const results = mkdtempSync(join(tmpdir(), "verolind-results-"));
process.on("exit", () => rmSync(results, { recursive: true, force: true }));

run("npm", "run", "types");
run("npm", "run", "lint");
run("npm", "run", "texts");
const unit = runTests("unit");
run("npm", "run", "build", "--", "--logLevel=error");
const browser = runTests("browser");

console.log(`\n${unit + browser} passed, 0 failed`);

/** Root's temporary folder may be its own, but its tests start PostgreSQL, which runs as another user. */
function isOpenToOthers(folder) {
  return spawnSync("test", ["-x", folder], { uid: 65534, gid: 65534 }).status === 0;
}

/** Runs one of the two sets of tests and tells how many passed. */
function runTests(script) {
  const result = join(results, `${script}.json`);
  run("npm", "run", script, "--", "--reporter=default", "--reporter=json", `--outputFile.json=${result}`);
  return JSON.parse(readFileSync(result, "utf8")).numPassedTests;
}

async function installChromium() {
  const { tsImport } = await import("tsx/esm/api");
  const { findChromium } = await tsImport("../test/browser.ts", import.meta.url);
  if (findChromium()) return;

  console.log("The tests open the app in Chromium, which is missing here.");
  installPackage("chromium");
  if (findChromium()) return;
  console.error(
    "Install it, or set CHROMIUM to the path of its program: CHROMIUM=/path/to/chromium npm test",
  );
  process.exit(1);
}

async function installPostgres() {
  const { tsImport } = await import("tsx/esm/api");
  const { findPostgres } = await tsImport("../server/testing/startPostgres.ts", import.meta.url);
  if (findPostgres()) return;

  installPackage("postgresql");
  if (!findPostgres())
    console.log("\nPostgreSQL is missing: the tests of a server with several instances are skipped.\n");
}

/** Where it is possible: on Debian, as root, and with a network. What is still missing then, the caller says. */
function installPackage(name) {
  if (process.getuid?.() !== 0 || !existsSync("/usr/bin/apt-get")) return;
  for (const task of [["update"], ["install", "-y", "--no-install-recommends", name]])
    spawnSync("apt-get", ["-q", ...task], { stdio: "inherit" });
}
