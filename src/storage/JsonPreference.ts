import type { JsonMap } from "@/model/JsonMap";
import { logError } from "@/platform/log";
import type { PreferencesRepo } from "./PreferencesRepo";

/** A record that is kept among the preferences: it is safe at once, and no part of what is restored or sent. */
export class JsonPreference<T> {
  constructor(
    private readonly preferences: PreferencesRepo,
    private readonly key: string,
    private readonly kind: { fromJson(map: JsonMap): T; toJson(value: T): JsonMap },
  ) {}

  /** Null when there is none; one that can't be read counts as none. */
  async load(): Promise<T | null> {
    const text = await this.preferences.getString(this.key);
    if (!text) return null;
    try {
      return this.kind.fromJson(JSON.parse(text));
    } catch (error) {
      logError(`The preference "${this.key}" can't be read`, error);
      return null;
    }
  }

  async save(value: T): Promise<void> {
    await this.preferences.setString(this.key, JSON.stringify(this.kind.toJson(value)));
  }

  async clear(): Promise<void> {
    await this.preferences.setString(this.key, "");
  }
}
