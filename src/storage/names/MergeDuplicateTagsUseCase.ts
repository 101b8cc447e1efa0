import { locate } from "@/platform/locator";
import type { WriteOptions } from "../Repo";
import { TagRepo } from "./NameRepo";

/** Of the records that share a name, the first one stays, with the books of all. */
export class MergeDuplicateTagsUseCase {
  constructor(private readonly tags = locate(TagRepo)) {}

  call(options?: WriteOptions): Promise<void> {
    return this.tags.inTurn(async () => {
      for (const name of await this.tags.repeatedNames()) {
        await this.tags.merge(await this.tags.findByName(name), name, options);
      }
    });
  }
}
