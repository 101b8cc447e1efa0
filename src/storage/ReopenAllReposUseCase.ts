import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { DeltaDatabase, MainDatabase } from "./databases";
import { RebuildCreatorsUseCase, RebuildNamesUseCase, RebuildPublishersUseCase } from "./names/rebuildNames";

/** Goes on with the databases that now lie in the place of the former ones, and makes anew what comes from their books. */
export class ReopenAllReposUseCase {
  constructor(
    private readonly main = locate(MainDatabase),
    private readonly delta = locate(DeltaDatabase),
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
    if (rebuildTags) return locate(RebuildNamesUseCase).call({ notify });
    await locate(RebuildCreatorsUseCase).call({ notify });
    await locate(RebuildPublishersUseCase).call({ notify });
  }
}
