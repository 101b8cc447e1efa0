import { randomIntInRange } from "../randomIntInRange";

/** Hands out the numbers from 0 to the highest at random, none twice before all had their turn. */
export class RandomDrawPool {
  /** What has not been drawn yet, the parts around the last draws at the end. */
  private readonly ranges: { from: number; to: number }[] = [];

  constructor(private readonly max: number) {}

  draw(): number {
    const { from, to } = this.ranges.shift() ?? { from: 0, to: this.max };
    const drawn = randomIntInRange(from, to);
    if (from < drawn) this.ranges.push({ from, to: drawn - 1 });
    if (drawn < to) this.ranges.push({ from: drawn + 1, to });
    return drawn;
  }
}
