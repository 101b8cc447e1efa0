import type { Unsubscribe } from "@/storage/EventStream";
import { routeStack } from "./RouteStack";

/**
 * The browser's history holds one entry for each step that the reader can go back, so that the back key, the
 * back gesture and the browser's button all arrive here. Entries are made while the reader taps: browsers skip
 * those that a page adds by itself.
 */
interface Entry {
  depth: number;
}

const depthOf = (state: unknown) => (state as Entry | null)?.depth ?? 0;

/** Connects the back key, the browser's history and Escape with the stack. */
export function connectBackKeys(): Unsubscribe {
  let depth = depthOf(history.state);
  /** The entry that the app itself asked the browser to go to. */
  let target: number | undefined;
  let waiting: ReturnType<typeof setTimeout> | undefined;

  function stepsBack(): number {
    const [first, ...others] = routeStack.openRoutes;
    return others.length + (first?.guards.length ? 1 : 0);
  }

  function adjust(): void {
    waiting = undefined;
    if (target !== undefined) return;
    const wanted = stepsBack();
    while (depth < wanted) history.pushState({ depth: ++depth } satisfies Entry, "");
    if (depth === wanted) return;
    target = wanted;
    history.go(wanted - depth);
  }

  // A page that closes and opens the next one at once needs no step in between.
  function adjustSoon(): void {
    waiting ??= setTimeout(adjust);
  }

  function onPopState(event: PopStateEvent): void {
    const expected = target ?? depth;
    target = undefined;
    depth = depthOf(event.state);
    if (depth < expected) routeStack.top?.goBack();
    adjustSoon();
  }

  function onKeyDown(event: KeyboardEvent): void {
    if (event.key !== "Escape" || event.defaultPrevented || event.repeat || event.isComposing) return;
    if (routeStack.top?.canGoBack) routeStack.top.goBack();
  }

  history.scrollRestoration = "manual";
  window.addEventListener("popstate", onPopState);
  window.addEventListener("keydown", onKeyDown);
  const unsubscribe = routeStack.subscribe(adjustSoon);
  adjustSoon();
  return () => {
    clearTimeout(waiting);
    unsubscribe();
    window.removeEventListener("popstate", onPopState);
    window.removeEventListener("keydown", onKeyDown);
  };
}
