import { cubicBezier } from "@/ui/motion/cubicBezier";
import { untilUsable } from "@/ui/navigation/untilUsable";
import { animateScroll } from "@/ui/strips/animateScroll";
import type { NeededField } from "./bookFormError";

const easeInOut = cubicBezier(0.42, 0, 0.58, 1);

/** Brings a field into view that the reader has to fill in, ready to be typed in. */
export async function showNeededField(scroller: HTMLElement, name: NeededField): Promise<void> {
  const field = scroller.querySelector<HTMLElement>(`[data-field="${name}"]`)!;
  // The message that told of it has just been closed.
  await untilUsable(field);
  field.querySelector("input")!.focus({ preventScroll: true });
  const { top } = field.getBoundingClientRect();
  const bar = Number.parseFloat(getComputedStyle(scroller).scrollPaddingBlockStart);
  const goal = scroller.getBoundingClientRect().top + Math.max(scroller.clientHeight / 10, bar);
  animateScroll(scroller, scroller.scrollTop + top - goal, 300, easeInOut, "scrollTop");
}
