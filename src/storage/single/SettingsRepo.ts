import { SettingsModel } from "@/model/settings/SettingsModel";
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
}
