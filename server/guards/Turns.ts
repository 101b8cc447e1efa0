const CREDIT_MS = 250;

/** Lets so many works run at once and no more. The others wait, unless whoever asked for them leaves. */
export class Turns {
  private readonly waiting = new Set<() => void>();
  private free: number;
  private restsUntil = 0;

  constructor(
    private readonly places: number,
    /** So many times as long as all works took is left to others, but for a short while at the beginning. */
    private readonly rest = 0,
  ) {
    this.free = places;
  }

  get areAllFree(): boolean {
    return this.free === this.places;
  }

  async take<R>(signal: AbortSignal, work: () => Promise<R>): Promise<R> {
    signal.throwIfAborted();
    if (this.free > 0) this.free--;
    else await this.wait(signal);
    const start = performance.now();
    try {
      return await work();
    } finally {
      const now = performance.now();
      this.restsUntil = Math.max(this.restsUntil, now) + (now - start) * this.rest;
      const wait = this.restsUntil - now - CREDIT_MS;
      if (wait > 0) setTimeout(() => this.giveOn(), wait);
      else this.giveOn();
    }
  }

  private giveOn(): void {
    const [next] = this.waiting;
    if (next) next();
    else this.free++;
  }

  private wait(signal: AbortSignal): Promise<void> {
    return new Promise((resolve, reject) => {
      const start = () => {
        this.waiting.delete(start);
        signal.removeEventListener("abort", leave);
        resolve();
      };
      const leave = () => {
        this.waiting.delete(start);
        reject(signal.reason);
      };
      this.waiting.add(start);
      signal.addEventListener("abort", leave, { once: true });
    });
  }
}

/** Turns of their own for each of many, so that one who asks for much keeps none of the others waiting. */
export class TurnsOfEach {
  private readonly known = new Map<string, Turns>();

  constructor(
    private readonly places: number,
    private readonly rest = 0,
  ) {}

  take<R>(name: string, signal: AbortSignal, work: () => Promise<R>): Promise<R> {
    if (this.known.size > 10_000) {
      for (const [other, turns] of this.known) if (turns.areAllFree) this.known.delete(other);
    }
    const own = this.known.get(name) ?? new Turns(this.places, this.rest);
    this.known.set(name, own);
    return own.take(signal, work);
  }
}
