import { StreakCacheModel } from "@/model/stats/StreakCacheModel";
import type { LocalDbClient } from "./LocalDbClient";
import { fields, StoreTable } from "./StoreTable";
import { StringKeyRepo } from "./StringKeyRepo";

export const streakCacheTable = new StoreTable("streak_caches", "text", {
  others: fields("bids"),
  otherSorts: fields("date"),
});

/** The books read on each reading day, under the day. */
export class StreakCacheRepo extends StringKeyRepo<StreakCacheModel> {
  constructor(client: LocalDbClient) {
    super(client, { table: streakCacheTable, fromJson: StreakCacheModel.fromJson });
  }
}
