import { SyncStateModel } from "@/model/sync/SyncStateModel";
import { locate } from "@/platform/locator";
import { SyncStateRepo } from "../single/SyncStateRepo";
import { DeltaRepo } from "./DeltaRepo";
import { InitialSyncResultRepo } from "./InitialSyncResultRepo";
import { SyncMarks } from "./SyncMarks";

/**
 * Forgets what was sent and received, once the data that it belonged to are gone or go to the account as a whole. Only
 * after `SyncEventBus.stop`.
 */
export class ResetSyncStateUseCase {
  constructor(
    private readonly deltas = locate(DeltaRepo),
    private readonly marks = locate(SyncMarks),
    private readonly state = locate(SyncStateRepo),
    private readonly results = locate(InitialSyncResultRepo),
  ) {}

  async call({ clearResults = true } = {}): Promise<void> {
    if (clearResults) await this.results.clear();
    await this.results.clearReupload();
    await this.marks.clear();
    // Another server counts its own times.
    await this.state.save(new SyncStateModel());
    await this.deltas.clear();
  }
}
