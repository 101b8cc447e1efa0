import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { DeltaDatabase, MainDatabase } from "./databases";
import { RebuildCreatorsUseCase, RebuildPublishersUseCase, RebuildTagsUseCase } from "./names/rebuildNames";

/** Goes on with the databases that now lie in the place of the former ones, and makes anew what comes from their books. */
export class ReopenAllReposUseCase {
  constructor(
    private readonly main = locate(MainDatabase),
    private readonly delta = locate(DeltaDatabase),
    private readonly rebuildTags = locate(RebuildTagsUseCase),
    private readonly rebuildCreators = locate(RebuildCreatorsUseCase),
    private readonly rebuildPublishers = locate(RebuildPublishersUseCase),
  ) {}

  async call({ rebuildTags = true, notify = false } = {}): Promise<void> {
    await this.main.close();
    await this.delta.close();
    try {
      await this.main.database();
      await this.delta.database();
    } catch (error) {
      logError("ReopenAllReposUseCase error:", error);
    }
    if (rebuildTags) await this.rebuildTags.call({ notify });
    await this.rebuildCreators.call({ notify });
    await this.rebuildPublishers.call({ notify });
  }
}
