import { type JsonMap, readMap } from "../JsonMap";
import { SettingsModel } from "../settings/SettingsModel";
import { UserModel } from "./UserModel";

/** The user's document in the cloud: the user, with the settings in one field. */
export class RealUserModel {
  constructor(
    readonly user: UserModel | null,
    readonly settings: SettingsModel | null = null,
  ) {}

  static fromJson(map: JsonMap): RealUserModel {
    const settings = map.settings == null ? null : SettingsModel.fromJson(readMap(map, "settings"));
    return new RealUserModel(UserModel.fromJson(map), settings);
  }

  toJson(): JsonMap {
    return { settings: this.settings?.toJson() ?? null, ...this.user?.toJson() };
  }
}
