import { createContext, useContext, useEffect, useEffectEvent } from "react";
import { type BackGuard, Route, type RouteHandle, RouteStack } from "./RouteStack";
import type { ScreenName, ScreenResult } from "./screens";

/** Outside the navigator (an element shown alone) there is nothing to close. */
const nowhere = new Route(new RouteStack(), { transition: "none" });

export const RouteContext = createContext<Route>(nowhere);

/** The page that the calling component belongs to: `usePage<"book_form">().close(result)`. */
export function usePage<N extends ScreenName>(): RouteHandle<ScreenResult<N>> {
  return useContext(RouteContext) as RouteHandle<ScreenResult<N>>;
}

/** The dialog or sheet that the calling component belongs to. */
export function useOverlay<R = unknown>(): RouteHandle<R> {
  return useContext(RouteContext) as RouteHandle<R>;
}

/**
 * Asks `guard` before the reader goes back by key, gesture or back button; `false` stays, and it may ask first.
 * Give nothing while there is nothing to guard.
 */
export function useBackGuard(guard: BackGuard | undefined): void {
  const route = useContext(RouteContext);
  const ask = useEffectEvent(() => guard?.() ?? true);
  const isGuarded = guard !== undefined;
  useEffect(() => (isGuarded ? route.addGuard(() => ask()) : undefined), [route, isGuarded]);
}
