import { useEffect, useSyncExternalStore } from "react";
import { MessagesView } from "./messages/MessagesView";
import { NavigatorView } from "./navigation/NavigatorView";
import { resetNavigation } from "./navigation/navigator";
import { routeStack } from "./navigation/RouteStack";

/** Lets the elements of the developers' page open dialogs and sheets over it. */
export function DemoOverlays() {
  const routes = useSyncExternalStore(routeStack.subscribe, routeStack.getRoutes);
  useEffect(() => {
    // Stands for the page below: the first of the stack never closes.
    const page = { place: "fill", backdrop: "clear", dismissible: false } as const;
    routeStack.open({ transition: "none", overlay: page }).show(null);
    return resetNavigation;
  }, []);
  return (
    <div style={{ position: "fixed", inset: 0, pointerEvents: routes.length > 1 ? "auto" : "none" }}>
      <NavigatorView />
      <MessagesView />
    </div>
  );
}
