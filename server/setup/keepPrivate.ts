import { chmodSync, statSync } from "node:fs";
import { join } from "node:path";

/** What the server writes down is nobody else's business on this machine. Older versions left it open to everybody. */
export function keepPrivate(data: string): void {
  process.umask(0o077);
  for (const name of ["cloud.db", "cloud.db-wal", "cloud.db-shm", "files", "mails"]) {
    const path = join(data, name);
    try {
      chmodSync(path, statSync(path).mode & 0o700);
    } catch {
      // It isn't there yet, or lies where nobody can say whom it belongs to.
    }
  }
}
