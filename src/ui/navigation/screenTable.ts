import { type ComponentType, createElement } from "react";
import { logError } from "@/platform/log";
import { BrokenPage } from "./BrokenPage";
import type { Route } from "./RouteStack";
import type { ScreenName, ScreenTable } from "./screens";

type Page = ComponentType<object>;

const loaders = new Map<string, () => Promise<{ default: Page }>>();
const pages = new Map<string, Page>();

/** Says which page each screen name opens. Pages are loaded when first needed, or ahead by `preloadScreens`. */
export function registerScreens(table: Partial<ScreenTable>): void {
  for (const [name, load] of Object.entries(table))
    loaders.set(name, load as () => Promise<{ default: Page }>);
}

async function loadPage(name: string): Promise<Page> {
  const load = loaders.get(name);
  if (!load) throw new Error(`No page is registered for the screen "${name}"`);
  const page = (await load()).default;
  pages.set(name, page);
  return page;
}

/** Puts the page of its screen into a route: at once when it is loaded, so that no empty moment is seen. */
export function fillRoute(route: Route, name: string, args: object): void {
  route.failure = undefined;
  const loaded = pages.get(name);
  if (loaded) {
    route.show(createElement(loaded, args));
    return;
  }
  loadPage(name).then(
    (page) => route.show(createElement(page, args)),
    (error) => {
      logError(`The page of "${name}" could not be loaded`, error);
      route.failure = error;
      route.show(createElement(BrokenPage, { route, onRetry: () => fillRoute(route, name, args) }));
    },
  );
}

/** Loads pages one after the other, all when none are named, so that later taps open them without a wait. */
export async function preloadScreens(names?: readonly ScreenName[]): Promise<void> {
  for (const name of names ?? loaders.keys()) {
    await new Promise((resolve) => (globalThis.requestIdleCallback ?? setTimeout)(resolve));
    // Without a network it is tried again when the page is opened.
    if (!pages.has(name)) await loadPage(name).catch(() => undefined);
  }
}
