import type { Unsubscribe } from "@/platform/EventStream";
import { routeStack } from "./RouteStack";

/**
 * The browser's history holds one entry for each step that the reader can go back, so that the back key, the
 * back gesture and the browser's button all arrive here. An entry is made while its page opens, not later:
 * browsers skip entries that a page adds without a tap.
 */
interface Entry {
  depth: number;
}

const depthOf = (state: unknown) => (state as Entry | null)?.depth ?? 0;

/** Where the browser is. After a reload that is still the entry of the page that was open. */
let depth = depthOf(globalThis.history?.state);
/** Where the app itself asked the browser to go, until it is there. */
let target: number | undefined;
let isAdjusting = false;

function stepsBack(): number {
  const [first, ...others] = routeStack.openRoutes;
  return others.length + (first?.guards.length ? 1 : 0);
}

function adjustHistory(): void {
  isAdjusting = false;
  if (target !== undefined) return;
  const wanted = stepsBack();
  while (depth < wanted) history.pushState({ depth: ++depth } satisfies Entry, "");
  if (depth === wanted) return;
  target = wanted;
  history.go(wanted - depth);
}

/** A page that closes while another opens needs no way back and forth. */
function adjustHistorySoon(): void {
  if (isAdjusting) return;
  isAdjusting = true;
  setTimeout(adjustHistory);
}

/** A menu or list that a control has opened closes before the page does. Answers whether there was one. */
function closePopover(): boolean {
  const popover = document.querySelector("[data-rac][data-trigger]:not([data-exiting])");
  popover?.dispatchEvent(new KeyboardEvent("keydown", { key: "Escape", bubbles: true }));
  return popover !== null;
}

function onPopState(event: PopStateEvent): void {
  const before = depth;
  depth = depthOf(event.state);
  // A press that comes while the app itself moves the browser takes the place of that move.
  const isPressed = target === undefined ? depth < before : depth !== target;
  target = undefined;
  const { top } = routeStack;
  if (top && isPressed && !closePopover()) {
    top.isSwipedAway = event.hasUAVisualTransition;
    top.goBack();
  }
  adjustHistorySoon();
}

function onKeyDown(event: KeyboardEvent): void {
  if (event.key !== "Escape" || event.defaultPrevented || event.repeat || event.isComposing) return;
  const { top } = routeStack;
  if (top?.canGoBack) top.goBack();
}

/** Connects the back key, the browser's history and Escape with the stack. */
export function connectBackKeys(): Unsubscribe {
  history.scrollRestoration = "manual";
  // While another tab had the app, nobody heard where the browser went.
  depth = depthOf(history.state);
  target = undefined;
  window.addEventListener("popstate", onPopState);
  window.addEventListener("keydown", onKeyDown);
  const unsubscribe = routeStack.subscribe(adjustHistorySoon);
  adjustHistorySoon();
  return () => {
    unsubscribe();
    window.removeEventListener("popstate", onPopState);
    window.removeEventListener("keydown", onKeyDown);
  };
}
