/** What a clock may differ without having been changed. */
const TOLERANCE = 1000;

/** Stays the same until the clock is changed, or the device sleeps. */
const offset = () => Date.now() - performance.now();

/** Notices when somebody changes the clock of the device while the app is open. */
export class ChangedClock {
  private last = offset();

  /**
   * By how many milliseconds it was changed since the last call; 0 for not at all. With the app out of sight the device
   * may have slept, which looks like a clock put forward. Always whole, as stored times are.
   */
  takeChange(wasInSight: boolean): number {
    const change = Math.round(offset() - this.last);
    if (Math.abs(change) < TOLERANCE) return 0;
    this.last += change;
    return wasInSight || change < 0 ? change : 0;
  }
}
