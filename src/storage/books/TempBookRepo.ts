import { TempBookModel } from "@/model/books/TempBookModel";
import type { JsonMap } from "@/model/JsonMap";
import { logError } from "@/platform/log";
import { JsonPreference } from "../JsonPreference";
import type { PreferencesRepo } from "../PreferencesRepo";

/**
 * The books whose readings are being changed, in the order of the changes. They outlive a crash in the middle of that,
 * and a disk that has no room for them.
 */
export class TempBookRepo {
  private readonly list: JsonPreference<TempBookModel[]>;
  private turn: Promise<unknown> = Promise.resolve();

  constructor(preferences: PreferencesRepo) {
    this.list = new JsonPreference(preferences, "temp_book", { fromJson: readList, toJson: writeList });
  }

  async load(): Promise<TempBookModel[]> {
    return (await this.list.load()) ?? [];
  }

  add(changed: TempBookModel): Promise<void> {
    return this.change((list) => [...list, changed]);
  }

  /** A change is known by its book and the time that the book had. */
  remove(key: string, updatedAt: number): Promise<void> {
    return this.change((list) =>
      list.filter(({ book }) => book.key !== key || book.value.updatedAt !== updatedAt),
    );
  }

  private change(edit: (list: TempBookModel[]) => TempBookModel[]): Promise<void> {
    const changed = this.turn.then(async () => {
      const list = edit(await this.load());
      await (list.length > 0 ? this.list.save(list) : this.list.clear());
    });
    this.turn = changed.catch(() => {});
    return changed;
  }
}

/** Older versions kept only one. */
function readList(stored: JsonMap | JsonMap[]): TempBookModel[] {
  return [stored].flat().flatMap((map) => {
    try {
      return TempBookModel.fromJson(map);
    } catch (error) {
      logError("A book that was being changed can't be read", error);
      return [];
    }
  });
}

function writeList(list: TempBookModel[]): JsonMap {
  return list.map(TempBookModel.toJson);
}
