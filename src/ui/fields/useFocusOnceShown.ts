import { type RefObject, useEffect, useRef } from "react";

const SHOWN_AFTER = 500;

/** For the field that a page or sheet is about: it has the keyboard when the page has arrived, not while it moves. */
export function useFocusOnceShown<E extends HTMLElement = HTMLInputElement>(): RefObject<E | null> {
  const field = useRef<E>(null);
  useEffect(() => {
    const timer = setTimeout(() => {
      // The reader may be typing elsewhere already.
      if (!document.activeElement?.matches("input, textarea")) field.current?.focus();
    }, SHOWN_AFTER);
    return () => clearTimeout(timer);
  }, []);
  return field;
}
