import { type JsonMap, readInteger, readText } from "../JsonMap";

/** Remembers that the change of another device was applied, and when. */
export class AppliedDeltaKey {
  constructor(
    readonly key = "",
    readonly createdAt = Date.now(),
  ) {}

  static fromJson(map: JsonMap): AppliedDeltaKey {
    return new AppliedDeltaKey(readText(map, "key"), readInteger(map, "created_at"));
  }

  toJson(): JsonMap {
    return { key: this.key, created_at: this.createdAt };
  }
}
