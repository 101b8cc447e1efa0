import { createRoot } from "react-dom/client";
import { AnalyticsService } from "@/cloud/AnalyticsService";
import { installCrashHandlers, recordError } from "@/cloud/crashReports";
import { AppTab } from "@/platform/AppTab";
import { logError } from "@/platform/log";
import { isRegistered, locate } from "@/state/locator";
import { provideRestart } from "@/state/restartApp";
import { SettingsBloc } from "@/state/SettingsBloc";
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
  };
  installCrashHandlers();
  showLastLook();

  const tab = new AppTab();
  // Pages store their settings when they close: too late once another tab has the databases.
  tab.saveBeforeGivingWay(() => isRegistered(SettingsBloc) && locate(SettingsBloc).update());
  let services: Promise<void> = Promise.resolve();
  async function start(): Promise<void> {
    resetNavigation();
    services = services.then(() => openServices(tab));
    services.catch(fail);
    pushPage("splash", { services });
  }

  let isTakenOver = false;
  tab.subscribe(() => {
    const state = tab.getState();
    if (state === "failed") fail("The databases can't be opened");
    if (state === "taken over") {
      isTakenOver = true;
      resetNavigation();
      closeServices().catch((error) => logError("Not everything could be closed", error));
    }
    if (state === "open" && isTakenOver) {
      isTakenOver = false;
      void start();
    }
  });

  registerScreens(screens);
  followShownScreens(AnalyticsService.logScreenView);
  provideRestart(start);
  void start();
  createRoot(element, { onUncaughtError: fail }).render(<AppRoot tab={tab} />);
}
