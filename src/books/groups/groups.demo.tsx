/*
 * Shows group tiles and series status badges with made-up data, among them an empty group, a
 * selected one and one with a long name and a large count.
 */
import { CollectionModel } from "@/model/groups/CollectionModel";
import { SERIES_STATUSES } from "@/model/groups/SeriesModel";
import { KeyedRecord } from "@/model/KeyedRecord";
import type { GroupEntry } from "@/storage/groups/GroupsWithBooksUseCase";
import type { Demos } from "@/ui/demo";
import { SeriesStatusBadge } from "../series/SeriesStatusBadge";
import { AddGroupTile } from "./AddGroupTile";
import { GroupTile } from "./GroupTile";

function entry(name: string, bookCount: number): GroupEntry {
  // At most three covers, and no more than there are books: 0 books give none, 1 gives one and
  // 1204 give three.
  const covers = Array.from({ length: Math.min(bookCount, 3) }, () => "");
  return { key: name, group: new KeyedRecord(name, new CollectionModel(name)), bookCount, covers };
}

const columns = { display: "grid", gridTemplateColumns: "163px 163px", gap: 16 };
/**
 * Spread into each tile, so that all have the width of a grid column.
 */
const tile = { width: "163px", onTap: () => {} };

export const demos: Demos = {
  GroupTile: () => (
    <div style={columns}>
      <AddGroupTile {...tile} label="New collection" />
      <GroupTile {...tile} entry={entry("To lend", 0)} />
      <GroupTile {...tile} entry={entry("With the book club", 1)} isSelected />
      <GroupTile
        {...tile}
        entry={entry("All that my grandmother read to us on long winter evenings by the stove", 1204)}
        isSelected={false}
      />
    </div>
  ),
  // The extra "another" shows how the badge copes with a status outside the known ones.
  SeriesStatusBadge: () => (
    <div style={{ display: "flex", gap: 16 }}>
      {[...SERIES_STATUSES, "another"].map((status) => (
        <SeriesStatusBadge key={status} status={status} />
      ))}
    </div>
  ),
};
