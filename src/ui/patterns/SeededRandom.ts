const WORD = 2 ** 32;

/** Scatters the bits of a seed over 64 bits; it is never 0, from which the generator would not get away. */
function startState(seed: number | bigint): bigint {
  const word = (x: bigint) => BigInt.asUintN(64, x);
  const s = word(BigInt(seed));
  let x = word(~s + (s << 21n));
  x ^= x >> 24n;
  x = word(x * 265n);
  x ^= x >> 14n;
  x = word(x * 21n);
  x ^= x >> 28n;
  x = word(x + (x << 31n));
  return x || 23063n;
}

/**
 * Random numbers that are the same for the same seed, on every device: what is drawn with them keeps its look
 * without being stored. Without a seed they differ each time.
 */
export class SeededRandom {
  // The state has 64 bits, more than a number holds exactly, so it is kept in two halves.
  private high: number;
  private low: number;

  constructor(seed: number | bigint = Math.floor(Math.random() * Number.MAX_SAFE_INTEGER)) {
    const state = startState(seed);
    this.high = Number(state >> 32n);
    this.low = Number(state & 0xffffffffn);
    for (let i = 0; i < 4; i++) this.step();
  }

  /** state = low half × 0xFFFFDA61 + high half; the factor is 2³² − 9631, which keeps each part exact. */
  private step(): void {
    const rest = this.high - this.low * 9631;
    this.high = this.low + Math.floor(rest / WORD);
    this.low = rest - Math.floor(rest / WORD) * WORD;
  }

  /** A whole number from 0 to `max` − 1; `max` is at most 2³². */
  nextInt(max: number): number {
    while (true) {
      this.step();
      const value = this.low % max;
      // The last, incomplete stretch of `max` numbers would favour the small ones.
      if (this.low - value + max <= WORD) return value;
    }
  }

  /** From 0 up to, but never, 1. */
  nextDouble(): number {
    return (this.nextInt(2 ** 26) * 2 ** 27 + this.nextInt(2 ** 27)) / 2 ** 53;
  }
}

/** The remainder that is never negative. */
export function remainder(value: number, divisor: number): number {
  return ((value % divisor) + divisor) % divisor;
}

export function entryOfSeed<T>(list: readonly T[], seed: number): T {
  return list[remainder(seed, list.length)]!;
}
