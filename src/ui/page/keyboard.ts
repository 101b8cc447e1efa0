import { useSyncExternalStore } from "react";
import type { Unsubscribe } from "@/platform/EventStream";

/** The browser's own bars change the height by less. */
const LEAST_HEIGHT = 120;

const watchers = new Set<() => void>();
let inset = 0;
let isVisible = false;
let fullHeight = 0;
let width = 0;

function measure(): void {
  const view = window.visualViewport;
  // A zoomed page is smaller, too.
  if (view?.scale !== 1) return;
  if (view.width !== width) fullHeight = 0;
  width = view.width;
  fullHeight = Math.max(fullHeight, view.height);
  // Some browsers shrink the page for the keyboard, others lay it over the page.
  inset = Math.max(0, Math.round(window.innerHeight - view.height - view.offsetTop));
  isVisible = fullHeight - view.height > LEAST_HEIGHT;
  document.documentElement.style.setProperty("--keyboard", `${inset}px`);
  for (const watcher of watchers) watcher();
}

/** Keeps the custom property --keyboard and the hooks below up to date. */
export function followKeyboard(): Unsubscribe {
  const view = window.visualViewport;
  measure();
  view?.addEventListener("resize", measure);
  view?.addEventListener("scroll", measure);
  return () => {
    view?.removeEventListener("resize", measure);
    view?.removeEventListener("scroll", measure);
  };
}

function subscribe(watcher: () => void): Unsubscribe {
  watchers.add(watcher);
  return () => watchers.delete(watcher);
}

/** How much of the page's bottom the on-screen keyboard covers, in pixels; styles have it as --keyboard. */
export const useKeyboardInset = (): number => useSyncExternalStore(subscribe, () => inset);

export const useKeyboardVisible = (): boolean => useSyncExternalStore(subscribe, () => isVisible);
