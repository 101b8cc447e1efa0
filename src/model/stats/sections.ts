/*
 * Turns readings into sections that are ready to be shown, with translated texts, chart slices and
 * the entries behind them. Pages, episodes and time go through one path, which keeps the fitting
 * entries, sorts them by amount and works out the figures. Types, authors and publishers go
 * through another, which groups the entries by the values of a field and counts them. Either way
 * the sorting comes before the chart is cut to its first five, and the given list is left as it
 * was.
 */
import { formatReadTime } from "@/text/durations";
import { formatNumberGrouped } from "@/text/numbers";
import { translate } from "@/text/texts";
import { BOOK_TYPES, bookTypeLabel } from "../books/BookType";
import { PAGE_TYPES, type PageType, pageTypeLabel } from "../books/PageType";
import type { BookReadEntry } from "./bookEntries";
import { buildChartSlices, type ChartSlice, type ChartValueType } from "./chartSlices";
import { countedValues } from "./countByField";
import { sumOf } from "./readingTallies";

/** A figure with its name, ready to be shown. */
export interface StatValueRow {
  label: string;
  value: string;
}

export interface StatGroup<E> {
  label: string;
  entries: readonly E[];
}

/** One way to look at the readings of a year: what comes first, what it adds up to, and the books behind it. */
export interface StatSection<E = BookReadEntry> {
  title: string;
  /** What the chart shows: the first five. */
  listLabel: string;
  /**
   * Cut to five, while the entries and groups hold the rest as well.
   */
  chartSlices: ChartSlice[];
  /**
   * Empty where a section has no figures besides its groups, as for page types and book types.
   */
  valueRows: StatValueRow[];
  /**
   * Sorted and filtered where amounts are added up, otherwise the entries just as they were given.
   */
  entries: readonly E[];
  groups: StatGroup<E>[];
}

/** The same entries always give the same section. */
export type StatCalculator<E = BookReadEntry> = (entries: readonly E[]) => StatSection<E>;

const IN_CHART = 5;

/**
 * What sets one section of amounts apart from another. The kind becomes part of the text keys, so
 * "byPage" needs texts such as "stat.byPage.title" and "stat.byPage.sum".
 */
interface Amounts {
  kind: "byPage" | "byEpisode" | "byTime";
  amountOf: (entry: BookReadEntry) => number;
  write: (amount: number) => string;
  chart: ChartValueType;
}

function amountSection(
  kept: readonly BookReadEntry[],
  { kind, amountOf, write, chart }: Amounts,
): StatSection {
  // Sorts a copy, as the caller's list is readonly. Fractions are cut off before comparing, so
  // 120.2 and 120.7 count as equal and keep the order in which they were given.
  const entries = [...kept].sort((a, b) => Math.trunc(amountOf(b)) - Math.trunc(amountOf(a)));
  const sum = sumOf(entries, amountOf);
  // Both are undefined for an empty list; the figures below then become 0, and the average avoids
  // a division by zero.
  const [first, last] = [entries[0], entries.at(-1)];
  const values = {
    sum,
    avg: entries.length > 0 ? sum / entries.length : 0,
    max: first ? amountOf(first) : 0,
    min: last ? amountOf(last) : 0,
  };
  return {
    title: translate(`stat.${kind}.title`),
    listLabel: translate("stat.top5"),
    chartSlices: buildChartSlices(
      entries.slice(0, IN_CHART).map((entry) => ({ value: amountOf(entry), label: entry.book.value.title })),
      chart,
    ),
    valueRows: (["sum", "avg", "max", "min"] as const).map((name) => ({
      label: translate(`stat.${kind}.${name}`),
      value: write(values[name]),
    })),
    entries,
    groups: [],
  };
}

/**
 * Makes a filter for some page types. Readings with a total of 0 are left out because they would
 * distort the figures: 300 and 0 would give an average of 150.
 */
const hasPages =
  (...types: PageType[]) =>
  ({ read }: BookReadEntry) =>
    types.includes(read.pageType) && read.realTotalPage > 0;

/**
 * Shared by pages and episodes, which differ only in the page types they keep and in their texts.
 */
const inPages = {
  amountOf: ({ read }: BookReadEntry) => read.realTotalPage,
  write: formatNumberGrouped,
  chart: "whole",
} as const;

/**
 * Readings kept by percent or by time count here too, with their real total of pages. Those in
 * episodes have a section of their own.
 */
export const pageStatCalculator: StatCalculator = (entries) =>
  amountSection(entries.filter(hasPages("PAGE", "PERCENT", "TIME")), { kind: "byPage", ...inPages });

export const episodeStatCalculator: StatCalculator = (entries) =>
  amountSection(entries.filter(hasPages("EPISODE")), { kind: "byEpisode", ...inPages });

/**
 * Adds up the total that the reading itself holds, here a time, and not the real total of pages.
 * The same reading can therefore appear in the page section as well.
 */
export const timeStatCalculator: StatCalculator = (entries) =>
  amountSection(
    entries.filter(({ read }) => read.pageType === "TIME"),
    { kind: "byTime", amountOf: ({ read }) => read.totalPage, write: formatReadTime, chart: "duration" },
  );

/** The entries of each value of a field, the most frequent first; those of the given values without any come last. */
function groupByField(
  field: string,
  entries: readonly BookReadEntry[],
  {
    allValues = [],
    labelOf = (value) => value,
  }: { allValues?: readonly string[]; labelOf?: (value: string) => string } = {},
): StatGroup<BookReadEntry>[] {
  const groups = new Map<string, BookReadEntry[]>();
  for (const entry of entries) {
    // The set keeps an entry from entering one group twice. With two authors it enters both
    // groups, so the sizes of the groups can add up to more than the number of entries.
    for (const value of new Set(countedValues(entry, field))) {
      const known = groups.get(value);
      if (known) known.push(entry);
      else groups.set(value, [entry]);
    }
  }
  // Added after the values that occur. The sort below is stable, so the empty groups stay in the
  // order of the given values, and equal groups in the order they were first met.
  for (const value of allValues) if (!groups.has(value)) groups.set(value, []);
  return [...groups]
    .map(([value, list]) => ({ label: labelOf(value), entries: list }))
    .sort((a, b) => b.entries.length - a.entries.length);
}

/**
 * Relies on groups that are already sorted by size, since it simply takes the first five.
 */
function chartOfGroups(groups: readonly StatGroup<unknown>[]): ChartSlice[] {
  return buildChartSlices(
    groups.slice(0, IN_CHART).map(({ label, entries }) => ({ label, value: entries.length })),
  );
}

export const pageTypeStatCalculator: StatCalculator = (entries) => {
  const groups = groupByField("page_type", entries, { allValues: PAGE_TYPES, labelOf: pageTypeLabel });
  return {
    title: translate("stat.byPageType.title"),
    listLabel: translate("stat.booksByPageType"),
    chartSlices: chartOfGroups(groups),
    valueRows: [],
    entries,
    groups,
  };
};

export const bookTypeStatCalculator: StatCalculator = (entries) => {
  const groups = groupByField("book_type", entries, { allValues: BOOK_TYPES, labelOf: bookTypeLabel });
  return {
    title: translate("stat.byBookType.title"),
    listLabel: translate("stat.booksByBookType"),
    chartSlices: chartOfGroups(groups),
    valueRows: [],
    entries,
    groups,
  };
};

/**
 * Makes a calculator for a field with open values, so there are no empty groups. Texts are looked
 * up at each call, not when the calculator is made. Two books by A and one by A and B give a count
 * of 2 and A as favorite; without any group the favorite is "-".
 */
function nameSection(kind: "byAuthors" | "byPublishers", field: string): StatCalculator {
  return (entries) => {
    const groups = groupByField(field, entries);
    return {
      title: translate(`stat.${kind}.title`),
      listLabel: translate("stat.top5"),
      chartSlices: chartOfGroups(groups),
      valueRows: [
        { label: translate(`stat.${kind}.count`), value: formatNumberGrouped(groups.length) },
        { label: translate(`stat.${kind}.favorite`), value: groups[0]?.label ?? "-" },
      ],
      entries,
      groups,
    };
  };
}

export const authorStatCalculator = nameSection("byAuthors", "authors");
export const publisherStatCalculator = nameSection("byPublishers", "publisher");
