/** Gives names that differ from each other, also where letter case doesn't count. */
export class NumberedNames {
  private readonly given = new Set<string>();
  private readonly counts = new Map<string, number>();

  /** `shorten` keeps a name within what is allowed, with the given end. */
  constructor(private readonly shorten: (name: string, end: string) => string) {}

  next(name: string): string {
    const plain = this.shorten(name, "");
    const base = plain.toLowerCase();
    let free = plain;
    for (let count = this.counts.get(base) ?? 1; this.given.has(free.toLowerCase()); count++) {
      free = this.shorten(name, ` (${count})`);
      this.counts.set(base, count + 1);
    }
    this.given.add(free.toLowerCase());
    return free;
  }
}
