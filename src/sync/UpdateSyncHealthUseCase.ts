import { deltaVersions } from "@/model/sync/deltaBuilders";
import { locate } from "@/platform/locator";
import { equals } from "@/storage/RecordFilter";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { SyncHealthRepo } from "@/storage/sync/SyncHealthRepo";

/** Sums up how the sync stands after the engine has worked. */
export class UpdateSyncHealthUseCase {
  constructor(
    private readonly deltas = locate(DeltaRepo),
    private readonly health = locate(SyncHealthRepo),
  ) {}

  async call({ downloaded, uploaded }: { downloaded: boolean; uploaded: boolean }): Promise<void> {
    const old = await this.health.load();
    const now = Date.now();
    const quarantined = await this.deltas.quarantinedDeltas();
    const last = quarantined.sort((a, b) => a.lastAttemptAt - b.lastAttemptAt).at(-1);
    const parked = await this.deltas.pendingDownloadedDeltas();
    await this.health.save({
      lastSuccessfulUploadAt: uploaded ? now : old.lastSuccessfulUploadAt,
      lastSuccessfulDownloadAt: downloaded ? now : old.lastSuccessfulDownloadAt,
      // Also those of which only pictures are left: an account may have no room for these for long.
      pendingUploadCount: await this.deltas.countUploading(equals("quarantined", false)),
      quarantinedCount: quarantined.length,
      quarantinedModelKeys: [...new Set(quarantined.map(({ groupKey }) => groupKey))],
      // The others belong to records that were deleted.
      pendingDownloadCount: parked.filter((delta) => delta.modelVersion > versionOf(delta.type)).length,
      lastError: last?.lastError ?? null,
      lastErrorAt: last?.lastAttemptAt ?? null,
    });
  }
}

export const versionOf = (type: string | null) => (deltaVersions as Record<string, number>)[type ?? ""] ?? 0;
