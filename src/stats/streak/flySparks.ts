import { isMotionReduced } from "@/ui/motion/isMotionReduced";

const STARTS_AFTER = 700;
const STEPS = 16;

/** Lets each element rise as a spark, again and again. Gives what ends it. */
export function flySparks(sparks: readonly HTMLElement[]): () => void {
  if (isMotionReduced()) return () => {};
  const timers = new Map<HTMLElement, ReturnType<typeof setTimeout>>();
  const later = (spark: HTMLElement, wait: number, isFirst: boolean) =>
    timers.set(
      spark,
      setTimeout(() => fly(spark, isFirst), wait),
    );
  const fly = (spark: HTMLElement, rests: boolean) => {
    const flight = rise(spark);
    // Every other one follows at once.
    flight.onfinish = () => later(spark, rests ? 1000 + 1200 * Math.random() : 0, !rests);
  };
  for (const spark of sparks) later(spark, STARTS_AFTER, true);
  return () => {
    for (const [spark, timer] of timers) {
      clearTimeout(timer);
      for (const flight of spark.getAnimations()) flight.cancel();
    }
  };
}

/** Up and away, swaying a little. */
function rise(spark: HTMLElement): Animation {
  const between = (least: number, most: number) => least + (most - least) * Math.random();
  const size = between(3.5, 6.5);
  Object.assign(spark.style, {
    width: `${size}px`,
    height: `${size}px`,
    background: `color-mix(in srgb, #b71c1c ${between(0, 100)}%, #ffeb3b)`,
  });
  const from = { x: between(-15, 15) - size / 2, y: between(0, 12) };
  const [height, sway, frequency, phase] = [
    between(40, 90),
    between(6, 14),
    between(0.5, 1.5),
    between(0, 2 * Math.PI),
  ];
  const frames = Array.from({ length: STEPS + 1 }, (_, step) => {
    const share = step / STEPS;
    const x = from.x + sway * Math.sin(2 * Math.PI * frequency * share + phase);
    return { translate: `${x}px ${-from.y - height * share}px`, opacity: 0.9 * (1 - share) };
  });
  return spark.animate(frames, { duration: between(900, 1800) });
}
