import { daysBetween } from "../calendarDays";
import { type JsonMap, readInteger } from "../JsonMap";
import type { FieldsOf } from "../mapFields";
import { RecordBaseModel } from "../RecordBaseModel";

/** A pause of a reading; its end is 0 while it goes on. */
export class ReadPauseModel extends RecordBaseModel {
  start = 0;
  end = 0;

  constructor(fields: FieldsOf<ReadPauseModel> = {}) {
    super(fields.createdAt, fields.updatedAt);
    this.assign(fields);
  }

  static fromJson(map: JsonMap): ReadPauseModel {
    const pause = new ReadPauseModel();
    pause.start = readInteger(map, "start");
    pause.end = readInteger(map, "end");
    pause.readBase(map);
    return pause;
  }

  toJson(): JsonMap {
    return { start: this.start, end: this.end, ...this.baseJson() };
  }

  startDateTime(): Date | null {
    return this.start < 1 ? null : new Date(this.start);
  }

  /** Whole days from the date of the start to that of the end; 0 while either is missing. */
  span(): number {
    return this.start < 1 || this.end < 1 ? 0 : daysBetween(new Date(this.start), new Date(this.end));
  }
}
