/** Where a row stands after one of its steps: moved by pixels down, and leaning back by degrees. */
export interface MotionStep {
  number: number;
  offset: number;
  angle: number;
}

const ROW = 160;

/** In its place, upright. */
export const firstStep: MotionStep = { number: 1, offset: 0, angle: 0 };

/** One row further up, and leaning a little more: rows climb as if over a large drum. */
export function stepAfter({ number }: MotionStep): MotionStep {
  const angle = Math.max(number * -7.5, -45);
  const foreshortening = Math.max(0.1, Math.cos((angle * Math.PI) / 180));
  return { number: number + 1, offset: (-ROW * number) / foreshortening, angle };
}
