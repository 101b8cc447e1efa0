import { logDebug } from "@/platform/log";
import type { Preferences, PreferenceValue } from "@/platform/preferences";

/** These never leave the device. The log tells of them only whether there is a value. */
const SECRET_KEYS = ["lock_numbers"];

/** Small values that are no records: flags, times, chosen options. Readers apply their own defaults. */
export class PreferencesRepo {
  constructor(private readonly preferences: Preferences) {}

  getString(key: string): Promise<string | null> {
    return this.read("getString", key, (value) => typeof value === "string");
  }

  getInt(key: string): Promise<number | null> {
    return this.read("getInt", key, (value) => Number.isInteger(value));
  }

  getBool(key: string): Promise<boolean | null> {
    return this.read("getBool", key, (value) => typeof value === "boolean");
  }

  setString(key: string, value: string): Promise<boolean> {
    return this.write("setString", key, value);
  }

  setInt(key: string, value: number): Promise<boolean> {
    return this.write("setInt", key, value);
  }

  setBool(key: string, value: boolean): Promise<boolean> {
    return this.write("setBool", key, value);
  }

  remove(key: string): Promise<void> {
    return this.preferences.remove(key);
  }

  /** All that may be shown to others. */
  async getAll(): Promise<Record<string, PreferenceValue>> {
    const keys = this.preferences.keys().filter((key) => !SECRET_KEYS.includes(key));
    return Object.fromEntries(keys.map((key) => [key, this.preferences.get(key)!]));
  }

  async keys(): Promise<Set<string>> {
    return new Set(this.preferences.keys());
  }

  private async read<T extends PreferenceValue>(
    name: string,
    key: string,
    isRight: (value: PreferenceValue) => boolean,
  ): Promise<T | null> {
    const value = this.preferences.get(key) ?? null;
    logDebug(() => `${name}(${key}) => ${shown(key, value)}`);
    if (value === null || isRight(value)) return value as T | null;
    logDebug(`e = TypeError: "${key}" holds a ${typeof value}`);
    return null;
  }

  private async write(name: string, key: string, value: PreferenceValue): Promise<boolean> {
    logDebug(() => `${name}(${key}: ${shown(key, value)})`);
    await this.preferences.set(key, value);
    return true;
  }
}

function shown(key: string, value: PreferenceValue | null): PreferenceValue | null {
  return SECRET_KEYS.includes(key) ? value !== null : value;
}
