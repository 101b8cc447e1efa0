import type { JsonMap } from "../JsonMap";
import { RecordBaseModel } from "../RecordBaseModel";
import { type SettingsField, type SettingsValues, settingsFields } from "./settingsFields";

const FIELDS = Object.entries(settingsFields) as [keyof SettingsValues, SettingsField<unknown>][];

export interface SettingsModel extends SettingsValues {}

/** Every option of the reader. The whole app shares one of these and changes it in place. */
// biome-ignore lint/suspicious/noUnsafeDeclarationMerging: the constructor fills every field of the table
export class SettingsModel extends RecordBaseModel {
  private constructor(map: JsonMap) {
    super();
    const values = FIELDS.map(([name, field]) => [name, field.read(map, field.key)]);
    Object.assign(this, Object.fromEntries(values));
    this.readBase(map);
  }

  static fromJson(map: JsonMap): SettingsModel {
    return new SettingsModel(map);
  }

  static defaults(): SettingsModel {
    return new SettingsModel({});
  }

  toJson(): JsonMap {
    const values = FIELDS.map(([name, field]) => [field.key, field.write(this[name])]);
    return { ...Object.fromEntries(values), ...this.baseJson() };
  }
}
