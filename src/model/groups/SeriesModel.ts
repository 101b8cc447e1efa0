import { type JsonMap, readText } from "../JsonMap";
import { RecordBaseModel } from "../RecordBaseModel";

/** In the order in which they are offered. */
export const SERIES_STATUSES = ["upcoming", "ongoing", "hiatus", "completed", "dropped"] as const;
export type SeriesStatus = (typeof SERIES_STATUSES)[number];

export class SeriesModel extends RecordBaseModel {
  constructor(
    public name = "",
    public status: SeriesStatus = "ongoing",
  ) {
    super();
  }

  static fromJson(map: JsonMap): SeriesModel {
    const series = new SeriesModel(readText(map, "name"), readText(map, "status", "ongoing") as SeriesStatus);
    series.readBase(map);
    return series;
  }

  toJson(): JsonMap {
    return { name: this.name, status: this.status, ...this.baseJson() };
  }
}
