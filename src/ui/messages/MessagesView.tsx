import { useEffect, useLayoutEffect, useRef, useSyncExternalStore } from "react";
import { routeStack } from "../navigation/RouteStack";
import { useViewModelState } from "../useViewModel";
import { banners } from "./banners";
import styles from "./MessagesView.module.css";
import { OverlayBanner } from "./OverlayBanner";

/** The place of all banners, above every page. The lock page is not disturbed. */
export function MessagesView() {
  useViewModelState(banners);
  useSyncExternalStore(routeStack.subscribe, routeStack.getRoutes);
  useEffect(() => () => banners.clear(), []);
  const place = useRef<HTMLDivElement>(null);
  // Above what a page has at its bottom: its tabs, or a button that floats there.
  useLayoutEffect(() => {
    const foot = document.querySelector(`[aria-labelledby=${routeStack.top?.titleId}] [data-foot]`);
    place.current!.style.setProperty("--foot", foot ? "72px" : "0px");
  });
  return (
    <div ref={place} role="status" className={styles.place} data-locked={routeStack.top?.settings.keepOnTop}>
      {banners.shown.map(({ key, banner, isClosing }) => (
        <OverlayBanner
          key={key}
          banner={banner}
          isClosing={isClosing}
          onGone={() => banners.remove(banner)}
        />
      ))}
    </div>
  );
}
