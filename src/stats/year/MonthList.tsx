import { type ReactNode, useCallback, useMemo } from "react";
import type { MonthlyItem } from "@/model/stats/months";
import { LongList } from "@/ui/layout/LongList";
import { MonthHeader } from "./MonthHeader";

export interface MonthOfEntries<E> {
  month: MonthlyItem;
  entries: readonly E[];
}

interface MonthListProps<E> {
  months: readonly MonthOfEntries<E>[];
  /** Keep both functions the same while the items look the same. */
  keyOf: (entry: E) => string;
  renderEntry: (entry: E) => ReactNode;
  /** Stands at the end of the line above a month. */
  renderAction?: (month: MonthlyItem) => ReactNode;
}

/** The months of a year with what happened in each. Those without anything are left out. */
export function MonthList<E>({ months, keyOf, renderEntry, renderAction }: MonthListProps<E>) {
  const rows = useMemo(
    () =>
      months
        .filter(({ entries }) => entries.length > 0)
        .flatMap(({ month, entries }) => [
          { key: `month ${month.ordinal}`, month },
          // Twice in a month is rare, but happens.
          ...entries.map((entry, index) => ({ key: `${keyOf(entry)} ${month.ordinal} ${index}`, entry })),
        ]),
    [months, keyOf],
  );
  const renderItem = useCallback(
    (row: (typeof rows)[number]) =>
      "month" in row ? (
        <MonthHeader month={row.month}>{renderAction?.(row.month)}</MonthHeader>
      ) : (
        renderEntry(row.entry)
      ),
    [renderEntry, renderAction],
  );
  return <LongList entries={rows} renderItem={renderItem} estimatedHeight={168} />;
}
