import type { MouseEvent } from "react";

/**
 * For what surrounds a text field: a tap on a button beside the text leaves the field its focus, so that the
 * phone's keyboard stays and nothing moves away under the finger.
 */
export function keepFocus(event: MouseEvent): void {
  if (!(event.target instanceof HTMLInputElement)) event.preventDefault();
}
