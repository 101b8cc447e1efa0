import type { BookModel } from "@/model/books/BookModel";
import { SeriesModel } from "@/model/groups/SeriesModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { locate } from "@/platform/locator";
import { BookRepo } from "../books/BookRepo";
import { equals } from "../RecordFilter";
import type { Edit, SaveOptions } from "../SyncingRepo";
import { deleteGroup } from "./deleteGroup";
import { SeriesRepo } from "./SeriesRepo";

export class AddSeriesUseCase {
  constructor(private readonly series = locate(SeriesRepo)) {}

  call(
    series: SeriesModel,
    options?: { notify?: boolean; key?: string },
  ): Promise<KeyedRecord<string, SeriesModel>> {
    return this.series.addNew(series, options);
  }
}

export class FindSeriesByNameUseCase {
  constructor(private readonly series = locate(SeriesRepo)) {}

  /** The name has to be the very same. */
  async call(name: string): Promise<KeyedRecord<string, SeriesModel> | undefined> {
    const [series] = await this.series.find({ filter: equals("name", name), limit: 1 });
    return series;
  }

  async findOrCreate(name: string): Promise<KeyedRecord<string, SeriesModel>> {
    return (await this.call(name)) ?? this.series.addNew(new SeriesModel(name));
  }
}

export class UpdateSeriesUseCase {
  constructor(private readonly series = locate(SeriesRepo)) {}

  async call(
    series: KeyedRecord<string, SeriesModel>,
    options?: SaveOptions,
  ): Promise<KeyedRecord<string, SeriesModel>> {
    await this.series.save(series, options);
    return series;
  }

  /** Changes it as it is stored at this moment; null when it is gone. */
  change(key: string, edit: Edit<SeriesModel>): Promise<KeyedRecord<string, SeriesModel> | null> {
    return this.series.change(key, edit);
  }
}

export class DeleteSeriesUseCase {
  constructor(
    private readonly series = locate(SeriesRepo),
    private readonly books = locate(BookRepo),
  ) {}

  /** Its books stay, without a series. */
  call(series: KeyedRecord<string, SeriesModel>, options?: SaveOptions): Promise<void> {
    const isInIt = equals("series_key", series.key);
    const takeOut = (book: BookModel) => {
      book.seriesKey = "";
      book.seriesNumber = 0;
      book.seriesNumberDecimal = 0;
    };
    return deleteGroup(this.series, series, this.books, isInIt, takeOut, options);
  }
}
