/*
 * Shows one series as a screen of books, with its status chip and name as the title and the group
 * menu beside it. The record passed on opening goes through useRecord, and the title, the query,
 * the menu and the target for added books all use what comes out of it.
 */
import type { SeriesModel } from "@/model/groups/SeriesModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { useRecord } from "@/ui/useRecord";
import { groupMenu } from "../groups/groupMenu";
import { BooksListScreen } from "../shelf/BooksListScreen";
import styles from "./SeriesPage.module.css";
import { SeriesStatusChip } from "./SeriesStatusChip";
import { seriesKind } from "./seriesKind";

/**
 * Merges into the shared Screens interface; ScreenArgs<"series"> takes the type of the page's
 * props from here.
 */
declare module "@/ui/navigation/screens" {
  interface Screens {
    series: { args: { series: KeyedRecord<string, SeriesModel> } };
  }
}

/**
 * The setting named here must be the one that the query below reads, or choosing another order
 * would not reorder the list.
 */
const sort = { keys: ["seriesNumberDESC", "seriesNumberASC"], setting: "booksOnSeriesSortType" } as const;

/** The books of one series, in the order of their numbers. */
export default function SeriesPage({ series: opened }: ScreenArgs<"series">) {
  const series = useRecord(seriesKind.repo, opened);
  const { key, value } = series;
  return (
    <BooksListScreen
      list={{
        query: (settings) => ({ seriesKey: key, sortKey: settings.booksOnSeriesSortType }),
        sort,
        options: seriesKind.options,
        addTarget: { series },
        look: () => ({ seriesKey: key }),
      }}
      title={
        <span className={styles.title}>
          <SeriesStatusChip series={series} />
          <bdi className={styles.name}>{value.name}</bdi>
        </span>
      }
      menu={groupMenu(seriesKind, series)}
    />
  );
}
