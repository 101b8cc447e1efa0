import { AppTab } from "@/platform/AppTab";
import { FileStore } from "@/platform/FileStore";
import { register, registerAll, resetLocator } from "@/platform/locator";
import { memoryDatabases } from "@/platform/testing/memoryDatabase";
import { memoryFiles } from "@/platform/testing/memoryFiles";
import { memoryStorage } from "./memoryStorage";

/**
 * What the start of the app provides, with the storage on the real engine in memory. For tests: what is located from
 * here on works with it, and what was located before stays with its own.
 */
export async function memoryServices(databases = memoryDatabases(), files = memoryFiles()) {
  await resetLocator();
  const storage = await memoryStorage(databases);
  registerAll(storage);
  register(AppTab, () => ({ databases }) as AppTab);
  register(FileStore, () => files);
  return { ...storage, files };
}
