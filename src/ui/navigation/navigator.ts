import type { Unsubscribe } from "@/platform/EventStream";
import { type Route, type RouteHandle, routeStack } from "./RouteStack";
import type { ScreenArgs, ScreenName, ScreenResult } from "./screens";
import { fillRoute } from "./screenTable";
import type { TransitionName } from "./transitions";

export { preloadScreens, registerScreens } from "./screenTable";

// biome-ignore lint/complexity/noBannedTypes: arguments that may all be left out
type Args<N extends ScreenName> = {} extends ScreenArgs<N> ? [args?: ScreenArgs<N>] : [args: ScreenArgs<N>];

interface PageOptions {
  /** "rise" when not given. */
  transition?: TransitionName;
  /** `false` opens it as ordinary pages open. */
  animated?: boolean;
  /** Keeps it above all that is opened while it is shown, as the lock page needs it. */
  keepOnTop?: boolean;
}

/** Opens a page. Resolves with its result, or with nothing when the reader went back. */
export function pushPage<N extends ScreenName>(
  name: N,
  ...[args]: Args<N>
): Promise<ScreenResult<N> | undefined> {
  return open(name, args, { transition: "slide" }).result;
}

export function pushPageWith<N extends ScreenName>(
  name: N,
  args: ScreenArgs<N>,
  options: PageOptions = {},
): Promise<ScreenResult<N> | undefined> {
  return openPage(name, args, options).result;
}

/** As `pushPageWith`, for who must be able to close the page from outside. */
export function openPage<N extends ScreenName>(
  name: N,
  args: ScreenArgs<N>,
  { transition, animated = true, keepOnTop }: PageOptions = {},
): RouteHandle<ScreenResult<N>> {
  return open(name, args, { transition: transition ?? (animated ? "rise" : "slide"), keepOnTop });
}

/** Puts a new page in the place of the given one (`usePage`), which closes without a result. */
export function replacePage<N extends ScreenName>(
  page: RouteHandle<unknown>,
  name: N,
  ...[args]: Args<N>
): Promise<ScreenResult<N> | undefined> {
  const route = open(name, args, { transition: "fade" }, page as Route);
  page.close();
  return route.result;
}

/** Closes every page and overlay but those kept on top, and begins anew with the given page. */
export function replaceAllPages<N extends ScreenName>(
  name: N,
  ...[args]: Args<N>
): Promise<ScreenResult<N> | undefined> {
  const before = routeStack.openRoutes.filter((route) => !route.settings.keepOnTop);
  const route = open(name, args, { transition: "fade" });
  for (const each of before) each.close();
  return route.result;
}

/** Brings the reader back to a page that is still open, by closing what lies above it. */
export function returnToPage(page: RouteHandle<unknown>): void {
  const routes = routeStack.openRoutes;
  const above = routes.slice(routes.indexOf(page as Route) + 1);
  for (const route of above) if (!route.settings.keepOnTop) route.close();
}

/** The same for the first page of all. */
export function returnToFirstPage(): void {
  returnToPage(routeStack.openRoutes[0]!);
}

function open<N extends ScreenName>(
  name: N,
  args: ScreenArgs<N> | undefined,
  look: { transition: TransitionName; keepOnTop?: boolean },
  over?: Route,
): RouteHandle<ScreenResult<N>> {
  const route = routeStack.open({ name, ...look }, over);
  fillRoute(route, name, args ?? {});
  return route as RouteHandle<ScreenResult<N>>;
}

/** The screen name of the topmost page, whatever overlays lie over it. */
export function topScreenName(): string | undefined {
  return routeStack.topPage?.settings.name;
}

/** Tells the name of each page that becomes the topmost one, also when the reader comes back to it. */
export function followShownScreens(listener: (name: string) => void): Unsubscribe {
  let shown = routeStack.topPage;
  return routeStack.subscribe(() => {
    const page = routeStack.topPage;
    if (page === shown) return;
    shown = page;
    if (page) listener(page.settings.name!);
  });
}

/** Takes every page and overlay away at once, before the app starts anew from within. */
export function resetNavigation(): void {
  routeStack.clear();
}
