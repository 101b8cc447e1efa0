import { BookGroupEntry } from "@/model/BookGroupEntry";
import type { WriteOptions } from "../Repo";
import type { TagRepo } from "./NameRepo";

/** Of the records that share a name, the first one stays, with the books of all. */
export class MergeDuplicateTagsUseCase {
  constructor(private readonly tags: TagRepo) {}

  call(options?: WriteOptions): Promise<void> {
    return this.tags.inTurn(async () => {
      for (const name of await this.tags.repeatedNames()) await this.merge(name, options);
    });
  }

  private async merge(name: string, options?: WriteOptions): Promise<void> {
    const [first, ...others] = await this.tags.findByName(name);
    const bookKeys = new Set([first!, ...others].flatMap(({ value }) => value.bids));
    if (bookKeys.size > first!.value.bidCount) {
      await this.tags.update(first!.copyWith(new BookGroupEntry(name, [...bookKeys])), options);
    }
    for (const record of others) await this.tags.delete(record, options);
  }
}
