import { DiagnosticCloud } from "@/cloud/DiagnosticCloud";
import type { DeltaModel } from "@/model/sync/DeltaModel";
import { deltaFailHash, UploadDeltaFailLogModel } from "@/model/sync/UploadDeltaFailLogModel";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { equals } from "@/storage/RecordFilter";
import { DeviceIdStore } from "@/storage/sync/DeviceIdStore";
import { UploadDeltaFailLogRepo } from "@/storage/sync/UploadDeltaFailLogRepo";

const KEPT_FAILURES = 5;
const REPEATED_AFTER_MS = 12 * 60 * 60 * 1000;

/** Keeps how uploads of a change failed, and tells the account of it now and then. Never fails. */
export class UpsertUploadDeltaFailLog {
  constructor(
    private readonly log = locate(UploadDeltaFailLogRepo),
    private readonly cloud = locate(DiagnosticCloud),
    private readonly deviceId = locate(DeviceIdStore),
  ) {}

  async call(delta: DeltaModel, error: unknown): Promise<void> {
    try {
      const now = Date.now();
      const hash = await deltaFailHash(delta, error);
      const attempt = { attemptAt: now, error: String(error ?? "") };
      const [known] = await this.log.find({ filter: equals("hash", hash), limit: 1 });
      const key = known?.key ?? `${delta.createdAt}_${await this.deviceId.get()}`;
      const entry = known
        ? known.value.copyWith({
            lastTryAt: now,
            tryCount: known.value.tryCount + 1,
            isQuarantined: delta.quarantined,
            failHistory: [...known.value.failHistory, attempt].slice(-KEPT_FAILURES),
          })
        : UploadDeltaFailLogModel.create(delta, error, hash, attempt);
      await this.log.add(entry, { key });
      const isToldLately = now - entry.lastUploadedAt < REPEATED_AFTER_MS;
      if (known && isToldLately && !delta.quarantined) return;
      await this.send(key, entry);
    } catch (failure) {
      logError(`[UpsertUploadDeltaFailLog] 실패 로그 저장/업로드 실패: ${failure}`);
    }
  }

  private async send(key: string, entry: UploadDeltaFailLogModel): Promise<void> {
    const { delta, error, hash, try_count, created_at } = entry.toJson();
    try {
      await this.cloud.putFailLog(key, { delta, error, hash, try_count, created_at });
    } catch (failure) {
      logError(`[UploadDeltaFailLogRepo] 실패 로그 업로드 실패: ${failure}`);
      return;
    }
    await this.log.add(entry.copyWith({ lastUploadedAt: Date.now() }), { key });
  }
}
