import { createRoot } from "react-dom/client";
import { AnalyticsService } from "@/cloud/AnalyticsService";
import { installCrashHandlers, recordError } from "@/cloud/crashReports";
import { AppTab } from "@/platform/AppTab";
import { logError } from "@/platform/log";
import { applyAppLanguage } from "@/state/appLanguage";
import { provideRestart } from "@/state/restartApp";
import { followShownScreens, pushPage, registerScreens, resetNavigation } from "@/ui/navigation/navigator";
import { applyTheme } from "@/ui/theme/applyTheme";
import "@/ui/theme/tokens.css";
import { AppRoot } from "./AppRoot";
import { readLastLook } from "./lastLook";
import { closeServices, openServices } from "./openServices";
import { screens } from "./screens";

/** Starts the app in an element of the page. When it fails the element is left empty: the page then says so. */
export function startApp(element: HTMLElement): void {
  installCrashHandlers();
  const look = readLastLook();
  applyTheme(look.theme);
  void applyAppLanguage(look.language);

  const tab = new AppTab();
  const tellFailure = (error: unknown) => {
    recordError(error, { isFatal: true });
    document.body.dataset.failed = "";
  };
  const root = createRoot(element, { onUncaughtError: tellFailure });
  const fail = (error: unknown) => {
    tellFailure(error);
    root.unmount();
  };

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
  root.render(<AppRoot tab={tab} />);
}
