/*
 * Keeps in the preferences whether the reminder is on, when it may next appear and how often it
 * was let pass. Each dismissal moves the next time further away, and enabling clears both the time
 * and the count.
 */
import { locate } from "@/platform/locator";
import { PreferencesRepo } from "@/storage/PreferencesRepo";

const ENABLED = "sign_in_request_enabled";
const NEXT = "sign_in_request_ts";
const DISMISSED = "sign_in_request_dismiss_count";

/**
 * In seconds, like the stored time.
 */
const HOUR = 60 * 60;
/** By how often the reader has let it pass. */
const WAITS = [0, 3, 6, 12, 24, 72, 168].map((hours) => hours * HOUR);

const nowInSeconds = () => Math.floor(Date.now() / 1000);

/** When who has no account is reminded of what one is good for. */
export class SignInRequestSetting {
  constructor(private readonly preferences = locate(PreferencesRepo)) {}

  async isEnabled(): Promise<boolean> {
    // On until it has been switched off.
    return (await this.preferences.getBool(ENABLED)) ?? true;
  }

  /** It begins anew. */
  async enable(): Promise<void> {
    // Without a stored time isDue falls back to 0, so the reminder is due at once.
    await this.preferences.remove(NEXT);
    await this.preferences.remove(DISMISSED);
    await this.preferences.setBool(ENABLED, true);
  }

  async disable(): Promise<void> {
    await this.preferences.setBool(ENABLED, false);
  }

  async dismissCount(): Promise<number> {
    return (await this.preferences.getInt(DISMISSED)) ?? 0;
  }

  async isDue(): Promise<boolean> {
    return ((await this.preferences.getInt(NEXT)) ?? 0) <= nowInSeconds();
  }

  async recordDismissal(): Promise<void> {
    const count = (await this.dismissCount()) + 1;
    await this.preferences.setInt(DISMISSED, count);
    // The first dismissal waits 3 hours, or 10800 seconds; from the sixth on it stays at 168
    // hours.
    await this.preferences.setInt(NEXT, nowInSeconds() + WAITS[Math.min(count, WAITS.length - 1)]!);
  }
}
