export interface FlyingCover {
  /** The book's `image`. */
  path: string;
  x: number;
  y: number;
  /** In degrees. */
  turn: number;
  /** When it came where it is now. */
  since: number;
}

interface Covers {
  waiting: readonly FlyingCover[];
  rising: readonly FlyingCover[];
  leaving: readonly FlyingCover[];
}

const FLIGHT_MS = 2_000;

/** One more cover rises each time, stays for a while, leaves, and waits for its next turn. */
export function moveCovers({ waiting, rising, leaving }: Covers, now: number): Covers {
  const isOver = ({ since }: FlyingCover) => now - since >= FLIGHT_MS;
  const from = (covers: readonly FlyingCover[]) => covers.map((cover) => ({ ...cover, since: now }));
  const next = waiting.slice(0, 1);
  const ending = rising.slice(0, 1).filter(isOver);
  return {
    waiting: [...waiting.slice(1), ...from(leaving.filter(isOver))],
    rising: [...rising.slice(ending.length), ...from(next)],
    leaving: [...leaving.filter((cover) => !isOver(cover)), ...from(ending)],
  };
}
