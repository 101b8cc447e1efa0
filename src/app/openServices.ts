import type { AppTab } from "@/platform/AppTab";
import { logError } from "@/platform/log";
import { applyAppLanguage } from "@/state/appLanguage";
import { isRegistered, locate, resetLocator } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { ThemeBloc } from "@/state/ThemeBloc";
import { DeltaDatabase, MainDatabase, SyncLogDatabase } from "@/storage/databases";
import { applyTheme } from "@/ui/theme/applyTheme";
import { keepLook } from "./lastLook";
import { registerServices, stateHolders } from "./registrations";

/** Makes everything that the pages build on, in the place of what the last run left. */
export async function openServices(tab: AppTab): Promise<void> {
  await closeServices();
  await registerServices(tab);
  const settings = locate(SettingsBloc);
  // Settings that can't be read must not keep the reader from his books.
  await settings.load().catch((error) => logError("The settings can't be read", error));
  followTheme();
  await followLanguage();
  for (const holder of stateHolders) locate(holder);
}

/** Nobody follows, writes or holds a file any more once this is done. */
export async function closeServices(): Promise<void> {
  if (!isRegistered(MainDatabase)) return;
  const databases = [locate(MainDatabase), locate(DeltaDatabase), locate(SyncLogDatabase)];
  await resetLocator();
  for (const database of databases) await database.close();
}

function followTheme(): void {
  const bloc = locate(ThemeBloc);
  const show = () => {
    applyTheme(bloc.theme);
    keepLook({ theme: bloc.theme, language: locate(SettingsBloc).settings.language });
  };
  bloc.subscribe(show);
  show();
}

async function followLanguage(): Promise<void> {
  const { settings, stream } = locate(SettingsBloc);
  stream.listen(({ keys }) => {
    if (!keys.includes("language")) return;
    keepLook({ theme: locate(ThemeBloc).theme, language: settings.language });
    void applyAppLanguage(settings.language);
  });
  await applyAppLanguage(settings.language);
}
