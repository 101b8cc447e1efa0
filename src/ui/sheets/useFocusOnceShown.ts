import { type RefObject, useEffect, useRef } from "react";

const SHOWN_AFTER = 500;

/** For the field that a sheet is about: it has the keyboard when the sheet has arrived, not while it moves. */
export function useFocusOnceShown(): RefObject<HTMLInputElement | null> {
  const field = useRef<HTMLInputElement>(null);
  useEffect(() => {
    const timer = setTimeout(() => field.current?.focus(), SHOWN_AFTER);
    return () => clearTimeout(timer);
  }, []);
  return field;
}
