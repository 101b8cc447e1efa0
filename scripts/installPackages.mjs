import { readFileSync } from "node:fs";
import { run } from "./run.mjs";

/** Brings the packages to the state of the lock file. Quick when they are there already. */
export function installPackages() {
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

function readPackages(lockFile) {
  try {
    return JSON.parse(readFileSync(`${import.meta.dirname}/../${lockFile}`, "utf8")).packages;
  } catch {
    return {};
  }
}
