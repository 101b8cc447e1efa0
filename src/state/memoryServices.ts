import { FileStore } from "@/platform/FileStore";
import { memoryFiles } from "@/platform/memoryFiles";
import { memoryStorage } from "@/storage/memoryStorage";
import { recordUseCases } from "@/storage/recordUseCases";
import { register } from "./locator";
import { SettingsBloc } from "./SettingsBloc";

/** Registers the storage on the real engine, in memory, with all that works on it. For tests. */
export async function memoryServices() {
  const storage = await memoryStorage();
  const files = memoryFiles();
  const useCases = recordUseCases(storage, files);
  for (const service of Object.values({ ...storage, ...useCases })) {
    register(service.constructor as new () => object, () => service);
  }
  register(FileStore, () => files);
  register(SettingsBloc, () => new SettingsBloc(storage.settings));
  return { ...storage, ...useCases, files };
}
