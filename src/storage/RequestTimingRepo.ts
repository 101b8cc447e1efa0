import { locate } from "@/platform/locator";
import { PreferencesRepo } from "./PreferencesRepo";

const DAY = 86_400_000;

/** Decides when something may be asked of the reader again. */
export abstract class RequestTimingRepo {
  protected constructor(
    /** Where the time is kept. */
    private readonly key: string,
    /** How long a new reader is left alone, in days. */
    private readonly firstDelay = 0,
    private readonly preferences = locate(PreferencesRepo),
  ) {}

  async nextRequestTime(): Promise<Date> {
    const stored = await this.preferences.getInt(this.key);
    return new Date(stored ?? (await this.postpone(this.firstDelay)));
  }

  protected async storedTime(): Promise<number> {
    return (await this.preferences.getInt(this.key)) ?? 0;
  }

  async isDue(): Promise<boolean> {
    return (await this.nextRequestTime()).getTime() - Date.now() < 1000;
  }

  async postpone(days: number): Promise<number> {
    const time = Date.now() + days * DAY;
    await this.preferences.setInt(this.key, time);
    return time;
  }
}

/** For the year in review. */
export class RewindRequestRepo extends RequestTimingRepo {
  constructor() {
    super("rewind_request_ts");
  }
}

/** For the permission to show notifications. */
export class NotificationRequestRepo extends RequestTimingRepo {
  constructor() {
    super("noti_permission_request_ts", 3);
  }

  /** For when the reader has just done what notifications are good for: there a new reader needn't be left alone. */
  async mayAskNow(): Promise<boolean> {
    return (await this.storedTime()) < Date.now();
  }
}
