import { AppTab } from "@/platform/AppTab";
import { FileStore } from "@/platform/FileStore";
import { openPreferences } from "@/platform/preferences";

const openForgetfulWorker = (name: string) =>
  new Worker(new URL("./forgetfulWorker.ts", import.meta.url), { type: "module", name });
const tab = location.search === "?forgetful" ? new AppTab(openForgetfulWorker) : AppTab.open();
const notesPath = "verolind_data/new_verolind.db";

async function openNotes() {
  const db = await tab.databases.open(notesPath);
  await db.write([{ sql: "create table if not exists notes (number integer primary key, text text)" }]);
  return db;
}

const parts = { tab, files: new FileStore(), notesPath, openNotes, openPreferences };

declare global {
  /** What tests reach from outside the page. */
  var testPage: typeof parts;
  /** Given by the test that follows the writes. */
  function tellAnswered(count: number): void;
}

globalThis.testPage = parts;
