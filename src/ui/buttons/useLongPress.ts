import { type HTMLAttributes, type PointerEvent, useRef } from "react";

const TIME = 500;
const SLACK = 10;

/** Properties for a tappable element that also answers to a long press, a right click and the menu key. */
export function useLongPress(onLongPress: (() => void) | undefined): HTMLAttributes<HTMLElement> {
  const press = useRef({ timer: 0, x: 0, y: 0, isDown: false, wasLong: false }).current;
  if (!onLongPress) return {};

  const end = () => {
    clearTimeout(press.timer);
    press.isDown = false;
  };
  const answer = () => {
    clearTimeout(press.timer);
    if (press.isDown && press.wasLong) return;
    press.wasLong = press.isDown;
    onLongPress();
  };
  return {
    onPointerDown(event: PointerEvent) {
      end();
      const isDown = event.isPrimary && event.button === 0;
      Object.assign(press, { x: event.clientX, y: event.clientY, isDown, wasLong: false });
      if (isDown) press.timer = window.setTimeout(answer, TIME);
    },
    onPointerMove(event: PointerEvent) {
      if (Math.hypot(event.clientX - press.x, event.clientY - press.y) > SLACK) clearTimeout(press.timer);
    },
    onPointerUp: end,
    onPointerCancel: end,
    onPointerLeave: end,
    // Phones send this for a long press as well, some before the time is over and some never.
    onContextMenu(event) {
      event.preventDefault();
      answer();
    },
    // Letting go after a long press is no tap.
    onClickCapture(event) {
      if (press.wasLong && event.detail > 0) event.stopPropagation();
      press.wasLong = false;
    },
  };
}
