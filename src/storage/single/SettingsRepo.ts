import { isSameValue } from "@/model/isSameValue";
import { isJsonMap, type JsonMap } from "@/model/JsonMap";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { logError } from "@/platform/log";
import type { LocalDbClient } from "../LocalDbClient";
import { SingleRecordRepo } from "./SingleRecordRepo";

/** The settings lie under "user": that name is older than the user's own record. */
export class SettingsRepo extends SingleRecordRepo<SettingsModel> {
  constructor(client: LocalDbClient) {
    super(client, "user", SettingsModel.fromJson);
  }

  /** The theme's name as older versions kept it, beside the settings. */
  async storedThemeName(): Promise<string | null> {
    const name = await this.read("theme");
    return typeof name === "string" ? name : null;
  }

  /** Tells everybody of the stored settings, after another database has taken the place of the former one. */
  async announce(): Promise<void> {
    const after = (await this.get())?.toJson() ?? null;
    this.changes.send({ before: null, after });
  }

  /** One odd value must not lock all settings: its default stands in for it. */
  protected override readable(map: JsonMap): JsonMap {
    if (isReadable(map)) return map;
    const right = Object.fromEntries(
      Object.entries(map).filter((field) => isReadable(Object.fromEntries([field]))),
    );
    const standIns = SettingsModel.fromJson(right).toJson();
    return Object.fromEntries(
      Object.keys(map).map((key) => [key, key in right ? right[key] : standIns[key]]),
    );
  }

  /** An odd value stays as it is until the reader chooses another: a newer version may know it. */
  protected override async toStore(map: JsonMap): Promise<JsonMap> {
    const stored = await this.read("user");
    if (!isJsonMap(stored)) return map;
    const readable = this.readable(stored);
    const isKept = ([key, value]: [string, unknown]) =>
      !isSameValue(value, readable[key]) && isSameValue(map[key], readable[key]);
    return { ...map, ...Object.fromEntries(Object.entries(stored).filter(isKept)) };
  }
}

function isReadable(map: JsonMap): boolean {
  try {
    SettingsModel.fromJson(map);
    return true;
  } catch (error) {
    logError("Not all settings can be read", error);
    return false;
  }
}
