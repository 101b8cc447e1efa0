import { FileStore } from "@/platform/FileStore";
import { register, registerAll } from "@/platform/locator";
import { memoryFiles } from "@/platform/memoryFiles";
import { memoryStorage } from "@/storage/memoryStorage";
import { recordUseCases } from "@/storage/recordUseCases";
import { SettingsBloc } from "./SettingsBloc";

/** Registers the storage on the real engine, in memory, with all that works on it. For tests. */
export async function memoryServices() {
  const storage = await memoryStorage();
  const files = memoryFiles();
  const useCases = recordUseCases(storage, files);
  registerAll({ ...storage, ...useCases });
  register(FileStore, () => files);
  register(SettingsBloc, () => new SettingsBloc(storage.settings));
  return { ...storage, ...useCases, files };
}
