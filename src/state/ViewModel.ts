import type { Unsubscribe } from "@/platform/EventStream";

/**
 * The state of one screen or element, and what the reader can do with it.
 * `start` runs when it is first shown, `dispose` when it goes; in between it is active.
 */
export abstract class ViewModel<S extends object> {
  private readonly watchers = new Set<() => void>();
  private readonly owned: Unsubscribe[] = [];
  private loads = new Map<string, number>();
  private disposed = false;

  constructor(private current: S) {}

  get state(): S {
    return this.current;
  }

  get isActive(): boolean {
    return !this.disposed;
  }

  /** Subscriptions and the first load. */
  start(): void {}

  readonly subscribe = (watcher: () => void): Unsubscribe => {
    this.watchers.add(watcher);
    return () => this.watchers.delete(watcher);
  };

  readonly getState = (): S => this.current;

  protected setState(change: Partial<S>): void {
    if (this.disposed) return;
    this.current = { ...this.current, ...change };
    for (const watcher of [...this.watchers]) watcher();
  }

  /** Keeps a clean-up (a subscription, a timer) until the screen goes. */
  protected own(release: Unsubscribe): void {
    if (this.disposed) release();
    else this.owned.push(release);
  }

  /** Runs a step later, unless the screen goes before. */
  protected after(milliseconds: number, step: () => void): void {
    const timer = setTimeout(step, milliseconds);
    this.own(() => clearTimeout(timer));
  }

  /**
   * Runs a load and hands its result over, unless the screen went or a newer load of the same name began
   * meanwhile. Answers whether the result was used.
   */
  protected async latest<T>(
    name: string,
    load: () => Promise<T>,
    use: (result: T) => void,
  ): Promise<boolean> {
    const turn = (this.loads.get(name) ?? 0) + 1;
    this.loads.set(name, turn);
    const isCurrent = () => !this.disposed && this.loads.get(name) === turn;
    try {
      const result = await load();
      if (!isCurrent()) return false;
      use(result);
      return true;
    } catch (error) {
      if (!isCurrent()) return false;
      throw error;
    }
  }

  dispose(): void {
    this.disposed = true;
    for (const release of this.owned.splice(0)) release();
    this.watchers.clear();
  }
}
