import { readFileSync } from "node:fs";
import { run } from "./run.mjs";

/** Brings the packages to the state of the lock file. Quick when they are there already. */
export function installPackages() {
  checkNode();
  const installed = readPackages("node_modules/.package-lock.json");
  const isMissing = ([path, { version, optional }]) =>
    path && !optional && installed[path]?.version !== version;
  if (Object.entries(readPackages("package-lock.json")).some(isMissing)) {
    console.log("Installing packages ...");
    // What we use comes ready to run; nothing that a package would like to do while it is installed is needed.
    const quietly = ["--no-audit", "--no-fund", "--loglevel=error"];
    run("npm", "ci", "--include=dev", "--ignore-scripts", ...quietly);
  }
}

/** An older one fails somewhere in the packages, with words that help nobody. */
function checkNode() {
  const [major, minor] = process.versions.node.split(".").map(Number);
  if (major > 22 || (major === 22 && minor >= 12) || (major === 20 && minor >= 19)) return;
  console.error(
    `Verolind needs Node.js 20.19, or 22.12 and newer. This is ${process.version}: see https://nodejs.org`,
  );
  process.exit(1);
}

function readPackages(lockFile) {
  try {
    return JSON.parse(readFileSync(`${import.meta.dirname}/../${lockFile}`, "utf8")).packages;
  } catch {
    return {};
  }
}
