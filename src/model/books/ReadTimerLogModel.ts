import { type JsonMap, readInteger } from "../JsonMap";
import type { FieldsOf } from "../mapFields";
import { RecordBaseModel } from "../RecordBaseModel";

/** One timed stretch of reading; its created time is when it was saved. */
export class ReadTimerLogModel extends RecordBaseModel {
  readStartedAt = 0;
  elapsedSec = 0;

  /** Without a start, the stretch ended when the log was made. */
  constructor(fields: FieldsOf<ReadTimerLogModel> = {}) {
    super(fields.createdAt, fields.updatedAt);
    this.assign(fields);
    this.readStartedAt = fields.readStartedAt ?? this.createdAt - this.elapsedSec * 1000;
  }

  static fromJson(map: JsonMap): ReadTimerLogModel {
    const log = new ReadTimerLogModel();
    log.elapsedSec = readInteger(map, "elapsed_sec");
    log.readBase(map);
    log.readStartedAt = readInteger(map, "read_started_at", log.createdAt - log.elapsedSec * 1000);
    return log;
  }

  toJson(): JsonMap {
    return { read_started_at: this.readStartedAt, elapsed_sec: this.elapsedSec, ...this.baseJson() };
  }
}
