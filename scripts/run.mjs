import { spawnSync } from "node:child_process";

/** Runs a program in the project's folder, in full view. When it fails, so do we. */
export function run(program, ...args) {
  const shell = process.platform === "win32";
  const { status, error } = spawnSync(program, args, {
    stdio: "inherit",
    cwd: `${import.meta.dirname}/..`,
    shell,
  });
  if (error) console.error(`${program} could not be started: ${error.message}`);
  if (status !== 0) process.exit(status || 1);
}
