import type { ReactNode } from "react";
import { type OverlayLook, type RouteHandle, routeStack } from "../navigation/RouteStack";
import type { TransitionName } from "../navigation/transitions";

interface OverlayOptions extends Partial<OverlayLook> {
  /** "dialog", or "sheet" at the bottom, when not given. */
  transition?: TransitionName;
}

/**
 * Shows something over the page until it is closed: a dialog in the centre, a sheet at the bottom. Whoever
 * opened it closes it by the handle; its content has the same handle from `useOverlay()`.
 */
export function openOverlay<R = unknown>(
  content: ReactNode,
  { place = "center", backdrop = "dim", dismissible = true, transition }: OverlayOptions = {},
): RouteHandle<R> {
  const route = routeStack.open({
    transition: transition ?? (place === "bottom" ? "sheet" : "dialog"),
    overlay: { place, backdrop, dismissible },
  });
  route.show(content);
  return route as RouteHandle<R>;
}
