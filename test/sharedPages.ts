import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";

/** Gives the test files of a run a folder for the pages that several of them show (see `startPage`). */
export default function sharePages() {
  const folder = mkdtempSync(join(tmpdir(), "verolind-pages-"));
  process.env.SHARED_PAGES = folder;
  return () => rmSync(folder, { recursive: true, force: true });
}
