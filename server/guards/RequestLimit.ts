const MINUTE = 60_000;

/** Lets everybody ask so many times in a while. Who has used that up may go on as fast as it fills again. */
export class RequestLimit {
  /** When each one's last request is paid for. */
  private readonly paidUntil = new Map<string, number>();
  private readonly price: number;

  constructor(
    count: number,
    private readonly whileMs = MINUTE,
  ) {
    this.price = whileMs / count;
  }

  /** The seconds to wait, 0 for none. */
  take(asker: string, now = Date.now()): number {
    if (this.paidUntil.size > 10_000) this.forget(now);
    const paidUntil = Math.max(this.paidUntil.get(asker) ?? 0, now) + this.price;
    if (paidUntil > now + this.whileMs) return Math.ceil((paidUntil - now - this.whileMs) / 1000);
    this.paidUntil.set(asker, paidUntil);
    return 0;
  }

  /** For a request that came to nothing. */
  giveBack(asker: string): void {
    this.paidUntil.set(asker, this.paidUntil.get(asker)! - this.price);
  }

  private forget(now: number): void {
    for (const [asker, paidUntil] of this.paidUntil) if (paidUntil <= now) this.paidUntil.delete(asker);
  }
}
