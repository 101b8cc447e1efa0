import { endReplacement } from "@/backup/replacementOutcome";
import type { AppTab } from "@/platform/AppTab";
import { isRegistered, locate, resetLocator } from "@/platform/locator";
import { logError } from "@/platform/log";
import { forgetAllPictureUrls } from "@/platform/pictureUrls";
import { SettingsBloc } from "@/state/SettingsBloc";
import { moveOldDatabaseFile } from "@/storage/copies/olderDatabase";
import { DeltaDatabase, MainDatabase, SyncLogDatabase } from "@/storage/databases";
import { followLook } from "./appLook";
import { registerServices, stateHolders } from "./registrations";

/** Makes everything that the pages build on, in the place of what the last run left. */
export async function openServices(tab: AppTab): Promise<void> {
  await closeServices();
  await registerServices(tab);
  await moveOldDatabaseFile();
  // A shelf that can't be read must not look like an empty one.
  await locate(MainDatabase).database();
  await endReplacement();
  const settings = locate(SettingsBloc);
  // Settings that can't be read must not keep the reader from his books.
  await settings.load().catch((error) => logError("The settings can't be read", error));
  await followLook();
  for (const holder of stateHolders) locate(holder);
}

/** Nobody follows, writes or holds a file any more once this is done. */
export async function closeServices(): Promise<void> {
  if (!isRegistered(MainDatabase)) return;
  const databases = [locate(MainDatabase), locate(DeltaDatabase), locate(SyncLogDatabase)];
  await resetLocator();
  forgetAllPictureUrls();
  for (const database of databases) await database.close();
}
