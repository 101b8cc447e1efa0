import { openPreferences } from "@/platform/preferences";
import { memoryDatabases } from "@/platform/testing/memoryDatabase";
import { openStorage } from "../openStorage";

/** The whole storage on the real engine, in memory. For tests; the same databases again are what a restart finds. */
export async function memoryStorage(databases = memoryDatabases()) {
  return openStorage(databases.open, await openPreferences(databases));
}
