import { type JsonMap, readInteger, readTexts } from "../JsonMap";

/** The keys of the books that were read on one reading day. */
export class StreakCacheModel {
  constructor(
    public date = 0,
    public bids: string[] = [],
  ) {}

  static fromJson(map: JsonMap): StreakCacheModel {
    return new StreakCacheModel(readInteger(map, "date"), readTexts(map, "bids"));
  }

  toJson(): JsonMap {
    return { date: this.date, bids: this.bids };
  }
}
