import { type ComponentType, lazy, Suspense } from "react";
import { logError } from "@/platform/log";

/** What a page can do without: it comes once it is loaded. Without a network it stays away, and the page is whole. */
export function lazyExtra<P extends object>(load: () => Promise<ComponentType<P>>): ComponentType<P> {
  const Extra = lazy(async () => {
    try {
      return { default: await load() };
    } catch (error) {
      logError("A part of a page could not be loaded", error);
      return { default: () => null };
    }
  }) as ComponentType<P>;
  return (props) => (
    <Suspense>
      <Extra {...props} />
    </Suspense>
  );
}
