import { type JsonMap, readInteger } from "../JsonMap";
import { RecordBaseModel } from "../RecordBaseModel";

/** How far this device has followed the changes of the other devices. */
export class SyncStateModel extends RecordBaseModel {
  constructor(public lastAppliedDeltaUploadedAt = 0) {
    super();
  }

  static fromJson(map: JsonMap): SyncStateModel {
    const state = new SyncStateModel(readInteger(map, "last_applied_delta_uploaded_at"));
    state.readBase(map);
    return state;
  }

  toJson(): JsonMap {
    return { last_applied_delta_uploaded_at: this.lastAppliedDeltaUploadedAt, ...this.baseJson() };
  }
}
