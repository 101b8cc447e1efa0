import type { AppTab } from "@/platform/AppTab";
import { ConnectivityService } from "@/platform/ConnectivityService";
import { FileStore } from "@/platform/FileStore";
import { openPreferences } from "@/platform/preferences";
import { AppEventBus, ReadSessionEventBus, TutorialEventBus, UiEventBus } from "@/state/eventBuses";
import { locate, register } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { ThemeBloc } from "@/state/ThemeBloc";
import { openStorage } from "@/storage/openStorage";
import { SettingsRepo } from "@/storage/single/SettingsRepo";

/** Everything that the app looks up by its class (`locate`), and how it is made when it is first asked for. */
export async function registerServices(tab: AppTab): Promise<void> {
  const preferences = await openPreferences(tab.databases);
  registerAll(openStorage(tab.databases.open, preferences));

  register(FileStore, () => new FileStore());
  register(ConnectivityService, () => new ConnectivityService());

  register(AppEventBus, () => new AppEventBus());
  register(UiEventBus, () => new UiEventBus());
  register(ReadSessionEventBus, () => new ReadSessionEventBus());
  register(TutorialEventBus, () => new TutorialEventBus());

  register(SettingsBloc, () => new SettingsBloc(locate(SettingsRepo)));
  register(ThemeBloc, () => new ThemeBloc(locate(SettingsBloc)));
}

/** Each of these is found by its own class. */
function registerAll(instances: Record<string, object>): void {
  for (const instance of Object.values(instances)) {
    register(instance.constructor as new () => object, () => instance);
  }
}
