import { buildChartSlices, type ChartSlice } from "@/model/stats/chartSlices";
import { sumOf } from "@/model/stats/readingTallies";
import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import { TagRepo } from "@/storage/names/NameRepo";

interface TagStat {
  /** Null until the tags are counted. */
  total: number | null;
  /** Tags on a book. */
  average: number;
  /** The five tags with the most books. */
  top: ChartSlice[];
}

export class TagStatViewModel extends SummaryViewModel<TagStat> {
  constructor() {
    super({ total: null, average: 0, top: [] });
  }

  override start(): void {
    this.follow(locate(TagRepo).changes);
    this.follow(locate(BookRepo).changes);
    super.start();
  }

  protected async load(): Promise<TagStat> {
    const tags = locate(TagRepo);
    const [counts, books, top] = await Promise.all([
      tags.readFields(["bid_count"]),
      locate(BookRepo).count(),
      tags.find({ sort: { field: "bid_count", ascending: false }, limit: 5 }),
    ]);
    const tagged = sumOf(counts, ({ fields }) => fields.bid_count ?? 0);
    return {
      total: counts.length,
      average: books > 0 ? tagged / books : 0,
      top: buildChartSlices(top.map(({ value }) => ({ label: value.name, value: value.bidCount }))),
    };
  }
}
