import { isMotionReduced } from "../motion/isMotionReduced";

interface Transition {
  time: number;
  easing?: string;
  /** Where it starts: moved by percents of its own size (x towards the reading direction's end), and how opaque. */
  from: { x?: number; y?: number; opacity?: number };
}

const EASE_IN_OUT = "cubic-bezier(0.42, 0, 0.58, 1)";

/** How a page or overlay comes in; it leaves the same way. */
const transitions = {
  /** An ordinary page. */
  slide: { time: 300, easing: "cubic-bezier(0.25, 0.8, 0.25, 1)", from: { x: 100 } },
  rise: { time: 500, from: { y: 10, opacity: 0 } },
  side: { time: 500, from: { x: 10, opacity: 0 } },
  /** From one full height below: the note editor, the year in review. */
  up: { time: 500, from: { y: 100 } },
  fade: { time: 500, from: { opacity: 0 } },
  /** A picture over the whole screen. */
  appear: { time: 300, from: { opacity: 0 } },
  dialog: { time: 250, from: { y: 10, opacity: 0 } },
  sheet: { time: 250, from: { y: 100 } },
  none: { time: 0, from: {} },
} satisfies Record<string, Transition>;

export type TransitionName = keyof typeof transitions;

/** Moves the content in or out, while what lies behind it fades. Resolves when it is over. */
export async function playTransition(
  name: TransitionName,
  direction: "in" | "out",
  content: Element,
  backdrop: Element | null,
): Promise<void> {
  const { time, easing = EASE_IN_OUT, from }: Transition = transitions[name];
  const duration = isMotionReduced() ? 0 : time;
  // What left at once is still there, unseen: it keeps a second tap from what comes to light.
  const endDelay = direction === "out" ? time - duration : 0;

  const play = (element: Element, away: Keyframe) => {
    const { transform, opacity } = getComputedStyle(element);
    // Leaving may begin while it still comes in, so it starts from where it is seen.
    const frames =
      direction === "in" ? [away, { transform: "none", opacity: 1 }] : [{ transform, opacity }, away];
    const fill = direction === "in" ? "none" : "forwards";
    return element.animate(frames, { duration, endDelay, easing, fill }).finished;
  };

  const { x = 0, y = 0, opacity = 1 } = from;
  const forward = getComputedStyle(content).direction === "rtl" ? -x : x;
  await Promise.all([
    play(content, { transform: `translate(${forward}%, ${y}%)`, opacity }),
    backdrop && play(backdrop, { transform: "none", opacity: 0 }),
  ]);
}
