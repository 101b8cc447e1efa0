import { createRoot } from "react-dom/client";
import { AnalyticsService } from "@/cloud/AnalyticsService";
import { installCrashHandlers, recordError } from "@/cloud/crashReports";
import { AppTab } from "@/platform/AppTab";
import { isRegistered, locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { isInIPhoneTab } from "@/platform/webKit";
import { provideRestart } from "@/state/restartApp";
import { SettingsBloc } from "@/state/SettingsBloc";
import { SettingsRepo } from "@/storage/single/SettingsRepo";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { followShownScreens, pushPage, registerScreens, resetNavigation } from "@/ui/navigation/navigator";
import "@/ui/theme/tokens.css";
import { AppRoot } from "./AppRoot";
import { showLastLook } from "./appLook";
import { closeServices, openServices } from "./openServices";
import { screens } from "./screens";

/** Starts the app in the place of what the page shows when it does not start. */
export function startApp(element: HTMLElement): void {
  const failure = element.firstElementChild!;
  const fail = (error: unknown) => {
    recordError(error, { isFatal: true });
    document.body.replaceChildren(failure);
    document.documentElement.dataset.failed = "";
  };
  installCrashHandlers();
  showLastLook();

  const tab = AppTab.open();
  // Pages store their settings when they close: too late once another tab has the databases.
  tab.saveBeforeGivingWay(() => isRegistered(SettingsRepo) && locate(SettingsBloc).update());
  tab.saveBeforeGivingWay(() => isRegistered(SyncEventBus) && locate(SyncEventBus).stop());
  let isTakenOver = false;
  let services: Promise<void> = Promise.resolve();
  /** One step after the other: another tab may take over while this one is still starting. */
  function inTurn(step: () => Promise<void>): Promise<void> {
    services = services.catch(() => {}).then(step);
    return services;
  }

  function start(): void {
    resetNavigation();
    const opened = inTurn(() => openServices(tab));
    opened.catch((error) => {
      if (!isTakenOver) fail(error);
    });
    void pushPage("splash", { services: opened });
  }

  tab.subscribe(() => {
    const state = tab.getState();
    if (state === "failed") fail("The databases can't be opened");
    if (state === "taken over") {
      isTakenOver = true;
      resetNavigation();
      inTurn(closeServices).catch((error) => logError("Not everything could be closed", error));
    }
    if (state === "open" && isTakenOver) {
      isTakenOver = false;
      start();
    }
  });

  // It is opened in a tab of an iPhone alone, so nobody else has to load it ahead.
  const { home_screen: _, ...everywhere } = screens;
  registerScreens(isInIPhoneTab() ? screens : everywhere);
  followShownScreens(AnalyticsService.logScreenView);
  provideRestart(start);
  start();
  createRoot(element, { onUncaughtError: fail }).render(<AppRoot tab={tab} />);
}
