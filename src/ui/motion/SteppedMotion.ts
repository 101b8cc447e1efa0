import { isMotionReduced } from "./isMotionReduced";
import { firstStep, type MotionStep, stepAfter } from "./motionStep";

const STEP_TIME = 500;

function lookOf(offset: number, angle: number, opacity: number) {
  return { transform: `perspective(800px) translateY(${offset}px) rotateX(${-angle}deg)`, opacity };
}

/** Moves a `SteppedMotionView`, one step after the other. */
export class SteppedMotion {
  /** Where the view stands between steps. */
  look: ReturnType<typeof lookOf>;
  element: HTMLElement | null = null;
  private readonly waiting: MotionStep[] = [];
  private last = firstStep;
  private isPlaying = false;

  /**
   * The view comes from `startOffset` pixels below its place. `onFinished` is called after the fourth step and each
   * later one, when it is out of the way.
   */
  constructor(
    startOffset: number,
    private readonly onFinished?: () => void,
  ) {
    this.look = lookOf(startOffset, 45, 0);
  }

  /** Brings the view to its place. */
  queueResetStep(): void {
    this.queue(firstStep);
  }

  /** Lets the view climb by one row. */
  queueNextStep(): void {
    this.queue(stepAfter(this.last));
  }

  private queue(step: MotionStep): void {
    this.last = step;
    this.waiting.push(step);
    if (!this.isPlaying) this.play();
  }

  private async play(): Promise<void> {
    this.isPlaying = true;
    for (let step = this.waiting.shift(); step; step = this.waiting.shift()) {
      const target = lookOf(step.offset, step.angle, 1);
      await this.element?.animate([this.look, target], {
        duration: isMotionReduced() ? 0 : STEP_TIME,
        easing: "ease-in-out",
        fill: "forwards",
      }).finished;
      this.look = target;
      if (step.number > 3 && this.element) this.onFinished?.();
    }
    this.isPlaying = false;
  }
}
