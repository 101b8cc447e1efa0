import { execFileSync, spawn } from "node:child_process";
import { chownSync, existsSync, mkdtempSync, readdirSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

const VERSIONS = "/usr/lib/postgresql";

/** Where Debian puts the programs of its newest version. */
export function findPostgres(): string | undefined {
  const versions = existsSync(VERSIONS) ? readdirSync(VERSIONS).sort((a, b) => Number(b) - Number(a)) : [];
  return versions
    .map((version) => join(VERSIONS, version, "bin"))
    .find((bin) => existsSync(join(bin, "initdb")));
}

/** An empty server of its own, reached by a file only, so that no port is taken. */
export function startPostgres() {
  const bin = findPostgres()!;
  const folder = mkdtempSync(join(tmpdir(), "verolind-postgres-"));
  const isRoot = process.getuid?.() === 0;
  if (isRoot) {
    const [uid, gid] = ["-u", "-g"].map((part) => Number(execFileSync("id", [part, "postgres"])));
    chownSync(folder, uid!, gid!);
  }
  // It refuses to run as root.
  const user = isRoot ? ["runuser", "-u", "postgres", "--"] : [];
  const command = (program: string, ...args: string[]) =>
    [...user, join(bin, program), "-D", join(folder, "data"), ...args] as [string, ...string[]];
  const run = ([program, ...args]: [string, ...string[]]) =>
    execFileSync(program, args, { cwd: folder, stdio: "ignore" });
  const stop = command("pg_ctl", "-w", "-m", "immediate", "stop");
  run(command("initdb", "-U", "postgres", "--auth=trust", "--encoding=UTF8", "--no-sync"));
  run(command("pg_ctl", "-w", "-l", join(folder, "log"), "-o", `-k ${folder} -h '' -F`, "start"));
  // Tests that are broken off stop nothing. What this shell reads ends with them, and then it does.
  const script = ["-c", 'cat; "$@"; rm -rf "$0"', folder, ...stop];
  const watcher = spawn("sh", script, { cwd: "/", detached: true, stdio: ["pipe", "ignore", "ignore"] });
  watcher.unref();
  return {
    url: `postgres://postgres@${encodeURIComponent(folder)}/postgres`,
    stop() {
      run(stop);
      rmSync(folder, { recursive: true, force: true });
      watcher.stdin.end();
    },
  };
}
