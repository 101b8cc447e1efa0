import { useDeferredValue, useEffect, useLayoutEffect, useRef, useState } from "react";
import { FramedSpinner } from "../loading/spinners";
import { useContentInLanguage } from "../useContentInLanguage";
import { RouteBoundary } from "./BrokenPage";
import { flyBack, flyIn } from "./flights";
import styles from "./NavigatorView.module.css";
import { type Route, routeStack } from "./RouteStack";
import { playTransition } from "./transitions";
import { RouteContext } from "./useRoute";

interface Props {
  route: Route;
  isOpen: boolean;
  /** The one that the reader can use. */
  isTop: boolean;
  /** Whether an open page lies above it, which hides it once it has arrived. */
  isUnderPage: boolean;
  isCovered: boolean;
}

/** One page or overlay of the stack: how it comes, rests and leaves, and where the focus is. */
export function RouteLayer({ route, isOpen, isTop, isUnderPage, isCovered }: Props) {
  const layer = useRef<HTMLDivElement>(null);
  const backdrop = useRef<HTMLDivElement>(null);
  const content = useRef<HTMLDivElement>(null);
  const lastFocused = useRef<HTMLElement>(null);
  const [isWriting, setWriting] = useState(false);
  const { overlay, transition } = route.settings;
  const isFilled = route.content !== undefined;
  const pageContent = useContentInLanguage(route.content);

  useLayoutEffect(() => {
    if (!isFilled) return;
    const isFirst = routeStack.getRoutes()[0] === route;
    const arrival = playTransition(isFirst ? "none" : transition, "in", content.current!, backdrop.current);
    arrival.then(() => route.arrive());
    if (!overlay) flyIn({ layer: layer.current!, content: content.current! }, arrival);
  }, [isFilled, route, transition, overlay]);

  const leaves = !isOpen && !isUnderPage && isFilled;
  const isGone = !isOpen && (isCovered || !isFilled);
  useLayoutEffect(() => {
    if (isGone) routeStack.remove(route);
    if (!leaves) return;
    if (!overlay && !route.isSwipedAway) flyBack({ layer: layer.current!, content: content.current! });
    playTransition(route.isSwipedAway ? "none" : transition, "out", content.current!, backdrop.current).then(
      () => routeStack.remove(route),
    );
  }, [leaves, isGone, route, transition, overlay]);

  // The browser styles all of a page anew when it becomes inert or usable. The reader sees the answer to his tap first. Only who
  // was writing goes on at once: some phones open the keyboard just for what has the focus while they handle a tap.
  const isUsable = useDeferredValue(isTop) || (isTop && isWriting);
  useEffect(() => {
    if (!isTop || !isUsable || !isFilled || layer.current!.contains(document.activeElement)) return;
    const before = lastFocused.current;
    (before?.isConnected ? before : layer.current!).focus({ preventScroll: true });
  }, [isTop, isUsable, isFilled]);

  const meaning = {
    "aria-labelledby": route.titleId,
    ...(overlay
      ? { role: "dialog", "aria-modal": true, "aria-describedby": route.textId }
      : { role: "main" }),
  };
  return (
    <>
      {/* biome-ignore lint/a11y/noStaticElementInteractions: it only remembers where the focus was */}
      <div
        {...meaning}
        ref={layer}
        className={styles.layer}
        data-open={isOpen}
        data-covered={isCovered || undefined}
        data-kept-on-top={route.settings.keepOnTop}
        inert={!isUsable}
        tabIndex={-1}
        onFocus={(event) => {
          lastFocused.current = event.target;
          setWriting(event.target.matches("input, textarea, [contenteditable=true]"));
        }}
      >
        {overlay && (
          // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard has Escape
          // biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard has Escape
          <div
            ref={backdrop}
            className={styles.backdrop}
            data-look={overlay.backdrop}
            onClick={route.goBack}
          />
        )}
        {isFilled ? (
          <div ref={content} className={overlay ? styles.overlay : styles.page} data-place={overlay?.place}>
            <RouteContext value={route}>
              <RouteBoundary route={route}>{pageContent}</RouteBoundary>
            </RouteContext>
          </div>
        ) : (
          <div className={styles.waiting}>
            <FramedSpinner />
          </div>
        )}
      </div>
      <div key={`${isOpen} ${isFilled}`} className={styles.shield} />
    </>
  );
}
