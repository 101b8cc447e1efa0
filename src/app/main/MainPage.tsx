import { createRef, useEffect, useState } from "react";
import { AnalyticsService } from "@/cloud/AnalyticsService";
import { locate } from "@/platform/locator";
import { AppLock } from "@/settings/lock/AppLock";
import { AppEventBus, UiEventBus } from "@/state/eventBuses";
import { lazyExtra } from "@/ui/lazyExtra";
import { cubicBezier } from "@/ui/motion/cubicBezier";
import { preloadScreens } from "@/ui/navigation/navigator";
import { BackPressExitGuard } from "@/ui/page/BackPressExitGuard";
import { animateScroll } from "@/ui/strips/animateScroll";
import { useViewModel } from "@/ui/useViewModel";
import { type MainTab, tabs } from "../tabs";
import { BackgroundCircle } from "./BackgroundCircle";
import { MainBottomBar } from "./MainBottomBar";
import styles from "./MainPage.module.css";
import { MainPageViewModel } from "./MainPageViewModel";
import { MainPopupListener } from "./MainPopupListener";
import { showUiEvent } from "./showUiEvent";
import { TabPane } from "./TabPane";

declare module "@/ui/navigation/screens" {
  interface Screens {
    main: object;
  }
}

// Seen at once, so it is fetched together with this page.
tabs[0]!.load().catch(() => {});

// It brings the engine of the sync along, which has time.
const SyncStateOverlay = lazyExtra(async () => {
  await new Promise((resolve) => setTimeout(resolve, 2000));
  return (await import("@/sync/status/SyncStateOverlay")).SyncStateOverlay;
});

const slowingDown = cubicBezier(0, 0, 0.58, 1);

/** The page that the reader lives on: the tabs over their coloured circle, and the bar that changes them. */
export default function MainPage() {
  const [{ currentTab }, viewModel] = useViewModel(() => new MainPageViewModel());
  const [scrollers] = useState(() => new Map(tabs.map((tab) => [tab, createRef<HTMLDivElement>()])));
  const shown = tabs.find((tab) => tab.index === currentTab)!;

  useEffect(() => {
    const popups = new MainPopupListener(
      locate(AppEventBus),
      async (event) => (await import("../popups/popupHandlers")).showPopup(event),
      () => locate(AppLock).passed(),
      ({ type }) => type === "dbVersionChanged",
    );
    const stopListening = locate(UiEventBus).listen(showUiEvent);
    void import("../popups/runStartChecks").then(({ runStartChecks }) => runStartChecks());
    void preloadScreens();
    void import("@/storage/copies/AutoLocalBackupUseCase").then(({ AutoLocalBackupUseCase }) =>
      locate(AutoLocalBackupUseCase).call(),
    );
    return () => {
      popups.dispose();
      stopListening();
    };
  }, []);

  useEffect(() => {
    AnalyticsService.logScreenView(shown.screenName);
    viewModel.reportScroll(shown.index, scrollers.get(shown)!.current!.scrollTop);
  }, [shown, scrollers, viewModel]);

  function selectTab(tab: MainTab): void {
    if (tab !== shown) {
      viewModel.setTab(tab.index);
      return;
    }
    const scroller = scrollers.get(tab)!.current!;
    const duration = Math.min(Math.max(scroller.scrollTop / 5, 100), 1000);
    if (scroller.scrollTop > 0) animateScroll(scroller, 0, duration, slowingDown, "scrollTop");
  }

  return (
    <div className={styles.main} data-fills-window={shown.fillsWindow}>
      <BackgroundCircle size={shown.circleSize} events={viewModel.circleEvents} />
      {tabs.map((tab) => (
        <TabPane
          key={tab.index}
          tab={tab}
          isShown={tab === shown}
          scroller={scrollers.get(tab)!}
          onScroll={(offset) => viewModel.reportScroll(tab.index, offset)}
        />
      ))}
      <MainBottomBar tabs={tabs} current={shown} onSelect={selectTab} />
      <SyncStateOverlay />
      <BackPressExitGuard />
    </div>
  );
}
