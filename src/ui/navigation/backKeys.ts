import type { Unsubscribe } from "@/platform/EventStream";
import { isComposing } from "../fields/isComposing";
import { routeStack } from "./RouteStack";

/**
 * The browser's history holds one entry for each step that the reader can go back, so that the back key, the
 * back gesture and the browser's button all arrive here. An entry is made while its page opens, not later:
 * browsers skip entries that a page adds without a tap.
 */
interface Entry {
  /** How many steps lead back from it. */
  depth: number;
  /** How many entries lie below these. Those that an older app made have none. */
  ground?: number;
}

const TOUCHES = ["click", "keydown"];

function placeOf(state: unknown): number {
  const { depth = 0, ground = 0 } = (state ?? {}) as Partial<Entry>;
  return ground + depth;
}

/** Where the browser is. After a reload that is still the entry of the page that was open. */
let place = placeOf(globalThis.history?.state);
/** Where the app itself asked the browser to go, until it is there. */
let target: number | undefined;
/**
 * The entry on which the first page stands. It has to be one that the reader has touched: Firefox passes over all others
 * when he goes back, and Safari over those that were made before his first touch. That would lead out of the app.
 */
let ground = 0;
let isTouched = false;
let isAdjusting = false;

function stepsBack(): number {
  const [first, ...others] = routeStack.openRoutes;
  return others.length + (first?.guards.length ? 1 : 0);
}

function adjustHistory(): void {
  isAdjusting = false;
  if (target !== undefined) return;
  const steps = stepsBack();
  const wanted = steps && ground + steps;
  while (place < wanted) history.pushState({ depth: ++place - ground, ground } satisfies Entry, "");
  if (place === wanted) return;
  target = wanted;
  history.go(wanted - place);
}

/** A page that closes while another opens needs no way back and forth. */
function adjustHistorySoon(): void {
  if (isAdjusting) return;
  isAdjusting = true;
  setTimeout(adjustHistory);
}

/**
 * Keys that mean the browser or the phone, such as those that go back, are no touch. Firefox before 120 doesn't tell them
 * apart.
 */
function onTouch(): void {
  if (isTouched || navigator.userActivation?.isActive === false) return;
  isTouched = true;
  ground = place;
  adjustHistorySoon();
}

/** A menu or list that a control has opened closes before the page does. Answers whether there was one. */
function closePopover(): boolean {
  const popover = document.querySelector("[data-rac][data-trigger]:not([data-exiting])");
  popover?.dispatchEvent(new KeyboardEvent("keydown", { key: "Escape", bubbles: true }));
  return popover !== null;
}

function onPopState(event: PopStateEvent): void {
  const before = place;
  place = placeOf(event.state);
  // A press that comes while the app itself moves the browser takes the place of that move.
  const isPressed = target === undefined ? place < before : place !== target;
  target = undefined;
  if (place <= ground) {
    ground = place;
    isTouched = false;
  }
  const { top } = routeStack;
  if (top && isPressed && !closePopover()) {
    top.isSwipedAway = event.hasUAVisualTransition;
    top.goBack();
  }
  adjustHistorySoon();
}

function onKeyDown(event: KeyboardEvent): void {
  if (event.key !== "Escape" || event.defaultPrevented || event.repeat || isComposing(event)) return;
  const { top } = routeStack;
  if (top?.canGoBack) top.goBack();
}

/** Connects the back key, the browser's history and Escape with the stack. */
export function connectBackKeys(): Unsubscribe {
  history.scrollRestoration = "manual";
  // While another tab had the app, nobody heard where the browser went.
  place = placeOf(history.state);
  target = undefined;
  ground = 0;
  isTouched = false;
  window.addEventListener("popstate", onPopState);
  window.addEventListener("keydown", onKeyDown);
  for (const type of TOUCHES) window.addEventListener(type, onTouch, true);
  const unsubscribe = routeStack.subscribe(adjustHistorySoon);
  adjustHistorySoon();
  return () => {
    unsubscribe();
    window.removeEventListener("popstate", onPopState);
    window.removeEventListener("keydown", onKeyDown);
    for (const type of TOUCHES) window.removeEventListener(type, onTouch, true);
  };
}
