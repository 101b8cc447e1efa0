import { execFileSync } from "node:child_process";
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
  const run = (program: string, ...args: string[]) => {
    const call = [join(bin, program), "-D", join(folder, "data"), ...args];
    const [first, ...rest] = isRoot ? ["runuser", "-u", "postgres", "--", ...call] : call;
    execFileSync(first!, rest, { cwd: folder, stdio: "ignore" });
  };
  run("initdb", "-U", "postgres", "--auth=trust", "--encoding=UTF8", "--no-sync");
  run("pg_ctl", "-w", "-l", join(folder, "log"), "-o", `-k ${folder} -h '' -F`, "start");
  return {
    url: `postgres://postgres@${encodeURIComponent(folder)}/postgres`,
    stop() {
      run("pg_ctl", "-w", "-m", "immediate", "stop");
      rmSync(folder, { recursive: true, force: true });
    },
  };
}
