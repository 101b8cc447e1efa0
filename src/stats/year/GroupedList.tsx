/*
 * Flattens groups into one list of rows, where a header row is followed by rows of up to the given
 * number of entries. LongList thus gets a single flat array, and renderItem tells the two kinds of
 * row apart by the "group" field.
 */
import { type ReactNode, useCallback, useMemo } from "react";
import type { StatGroup } from "@/model/stats/sections";
import { LongList } from "@/ui/layout/LongList";
import styles from "./GroupedList.module.css";

interface GroupedListProps<E> {
  groups: readonly StatGroup<E>[];
  /** Keep the functions the same while the items look the same. */
  keyOf: (entry: E) => string;
  /** How many there are in a group, or what they come to. */
  sumUp: (entries: readonly E[]) => string;
  /**
   * A new function here makes a new renderItem, so callers should memoise it or keep it outside
   * the component.
   */
  renderEntry: (entry: E) => ReactNode;
  /** How many stand beside each other. */
  columns?: number;
}

/** Books under what they have in common. */
export function GroupedList<E>(props: GroupedListProps<E>) {
  const { groups, keyOf, sumUp, renderEntry, columns = 1 } = props;
  // An entry may stand in several groups, so a line's key adds the group's place and the line
  // number to the key of its first entry. Header keys rest on the label, which must differ between
  // groups.
  const rows = useMemo(
    () =>
      groups
        .filter(({ entries }) => entries.length > 0)
        .flatMap((group, place) => [
          { key: `group ${group.label}`, group },
          ...linesOf(group.entries, columns).map((entries, line) => ({
            key: `${keyOf(entries[0]!)} ${place} ${line}`,
            entries,
          })),
        ]),
    [groups, keyOf, columns],
  );
  const renderItem = useCallback(
    (row: (typeof rows)[number]) =>
      "group" in row ? (
        <div className={styles.header}>
          <h2>
            <bdi>{row.group.label}</bdi>
          </h2>
          <span>{sumUp(row.group.entries)}</span>
        </div>
      ) : (
        <div className={styles.line} style={{ gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))` }}>
          {row.entries.map((entry) => (
            <div key={keyOf(entry)}>{renderEntry(entry)}</div>
          ))}
        </div>
      ),
    [keyOf, sumUp, renderEntry, columns],
  );
  return <LongList entries={rows} renderItem={renderItem} estimatedHeight={152} />;
}

/**
 * Cuts entries into lines in their order: 7 entries in 3 columns make lines of 3, 3 and 1. The
 * number of columns must be at least 1, as it is divided by.
 */
function linesOf<E>(entries: readonly E[], columns: number): E[][] {
  return Array.from({ length: Math.ceil(entries.length / columns) }, (_, line) =>
    entries.slice(line * columns, (line + 1) * columns),
  );
}
