import { useEffect, useSyncExternalStore } from "react";
import { followKeyboard } from "../page/keyboard";
import { connectBackKeys } from "./backKeys";
import styles from "./NavigatorView.module.css";
import { RouteLayer } from "./RouteLayer";
import { routeStack } from "./RouteStack";

/** Shows all open pages and overlays, one over the other. */
export function NavigatorView() {
  const routes = useSyncExternalStore(routeStack.subscribe, routeStack.getRoutes);
  useEffect(connectBackKeys, []);
  useEffect(followKeyboard, []);
  const topPage = routes.findLastIndex((route) => route.isOpen && !route.settings.overlay);
  const cover = routes.findLastIndex((route) => route.isOpen && !route.settings.overlay && route.hasArrived);
  return (
    <div className={styles.navigator}>
      {routes.map((route, index) => (
        <RouteLayer
          key={route.id}
          route={route}
          isOpen={route.isOpen}
          isTop={route === routeStack.top}
          isUnderPage={index < topPage}
          isCovered={index < cover}
        />
      ))}
    </div>
  );
}
