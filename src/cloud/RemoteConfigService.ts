import { locate } from "@/platform/locator";
import { CloudConnection } from "./CloudConnection";

type JsonMap = Record<string, unknown>;

const TIMEOUT_MS = 5_000;

const defaults: JsonMap = {
  ad_offset: 5,
  ad_remain_count: 4,
  ad_interval_sec: 90,
  /** `list` has links to covers that drift behind the search for new books. */
  book_images_v2: "",
};

let delivered: JsonMap = {};

/** Values that whoever runs the server can change for all readers at once. */
export const RemoteConfigService = {
  fetch(): Promise<JsonMap> {
    return locate(CloudConnection).ask("settings", { timeout: TIMEOUT_MS });
  },

  /** From here on these hold, and the defaults for what they leave out. */
  activate(values: JsonMap): void {
    delivered = values;
  },

  getInt(key: string, fallback = 0): number {
    const value = [delivered[key], defaults[key]].find(Number.isInteger);
    return (value as number | undefined) ?? fallback;
  },

  /** Undefined as long as the server hasn't said it. */
  getBool(key: string): boolean | undefined {
    const value = delivered[key];
    return typeof value === "boolean" ? value : undefined;
  },

  /** Lists and maps as their JSON. */
  getString(key: string, fallback = ""): string {
    const value = delivered[key] ?? defaults[key] ?? fallback;
    return typeof value === "string" ? value : JSON.stringify(value);
  },
};
