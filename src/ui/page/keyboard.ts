import type { Unsubscribe } from "@/platform/EventStream";

function measure(): void {
  const view = window.visualViewport;
  // A zoomed page is smaller, too.
  if (view?.scale !== 1) return;
  // Some browsers shrink the page for the keyboard, others lay it over the page.
  const inset = Math.max(0, Math.round(window.innerHeight - view.height - view.offsetTop));
  document.documentElement.style.setProperty("--keyboard", `${inset}px`);
}

/** Keeps the custom property --keyboard up to date: how much of the page's bottom the on-screen keyboard covers. */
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
