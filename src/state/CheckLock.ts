import { logDebug } from "@/platform/log";

const BIOMETRIC_GRACE = 3000;
/** How long the reader may take with a picture to pick, or in the app that he shares with. */
const LONGEST_HAND_OVER = 5 * 60 * 1000;
/** The system's screen may answer just before the app is hidden: sharing leads on into another app. */
const AFTER_HAND_OVER = 1000;

/** Decides whether coming back to the app asks for the lock code. */
export class CheckLock {
  static readonly instance = new CheckLock();

  private suspendedUntil = 0;
  private backUntil = 0;
  private biometricSuccessAt = 0;

  /**
   * Runs what hands the screen to the system: a picker, the share sheet, a permission. Coming back from there asks for
   * no code. Wrap only that step, since some pickers never say that they were closed.
   */
  async suspendWhile<T>(work: () => Promise<T>): Promise<T> {
    this.suspendedUntil = Date.now() + LONGEST_HAND_OVER;
    try {
      return await work();
    } finally {
      this.suspendedUntil = Date.now() + AFTER_HAND_OVER;
    }
  }

  /** The reader left the app. */
  leave(): void {
    const now = Date.now();
    this.backUntil = now < this.suspendedUntil ? now + LONGEST_HAND_OVER : 0;
    // Once only: a picker that never says that it was closed must not excuse every later absence.
    this.suspendedUntil = 0;
  }

  /** He proved himself by finger or face: the system's own prompt may have hidden the app. */
  markUnlocked(): void {
    this.biometricSuccessAt = Date.now();
  }

  get enabled(): boolean {
    const now = Date.now();
    if (now < this.backUntil) return false;
    const elapsed = now - this.biometricSuccessAt;
    if (elapsed >= BIOMETRIC_GRACE) return true;
    logDebug(`CheckLock::enabled() skipped: biometric auth succeeded ${elapsed}ms ago`);
    return false;
  }
}
