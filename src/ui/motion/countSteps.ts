import { cubicBezier } from "./cubicBezier";

const TOTAL_TIME = 500;
const MOST_STEPS = 16;
const SHORTEST_STEP = 30;

const slowingDown = cubicBezier(0.215, 0.61, 0.355, 1);

/** One number that is shown on the way, and how long its step takes. */
interface CountStep {
  value: number;
  time: number;
}

/** Counts from one number to another in a few steps, which get larger towards the end of a long way. */
export function countSteps(from: number, to: number): CountStep[] {
  const way = Math.abs(to - from);
  const count = Math.min(way, MOST_STEPS);
  const curve = way > 9 ? slowingDown : (share: number) => share;

  const times = Array.from({ length: count }, (_, index) => {
    const share = curve((index + 1) / count) - curve(index / count);
    return Math.max(Math.round(share * TOTAL_TIME), SHORTEST_STEP);
  });
  const rest = TOTAL_TIME - times.reduce((sum, time) => sum + time, 0);

  let done = 0;
  return times.map((time, index) => {
    const stepsLeft = count - index - 1;
    const wanted = Math.round(way * ((index + 1) / count) ** 1.6) - done;
    // Each later step has to find at least one to count.
    done += Math.min(Math.max(wanted, stepsLeft < way - done ? 1 : 0), way - done - stepsLeft);
    return {
      value: from + Math.sign(to - from) * done,
      time: stepsLeft ? time : Math.max(time + rest, SHORTEST_STEP),
    };
  });
}
