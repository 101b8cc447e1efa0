import { type JsonMap, readInteger, readMap, readRecords, readText, readTruth } from "../JsonMap";
import { plainText } from "../plainText";
import { sha256Hex } from "../sha256Hex";
import { DeltaModel } from "./DeltaModel";

const errorText = (error: unknown) => String(error ?? "");

/** The same for each failure of a change with the same error. */
export async function deltaFailHash(delta: DeltaModel, error: unknown): Promise<string> {
  const digests = [plainText(delta.toJson()), errorText(error)].map(sha256Hex);
  return (await Promise.all(digests)).join("_");
}

/** How the upload of a change failed, time after time. */
export class UploadDeltaFailLogModel {
  createdAt = 0;
  lastTryAt = 0;
  /** When this log itself was sent. */
  lastUploadedAt = 0;
  tryCount = 0;
  delta: DeltaModel | null = null;
  error = "";
  hash = "";
  isQuarantined = false;
  /** One map for each failed attempt. */
  failHistory: JsonMap[] = [];

  static create(delta: DeltaModel, error: unknown, hash: string, attempt: JsonMap): UploadDeltaFailLogModel {
    const log = new UploadDeltaFailLogModel();
    log.createdAt = delta.createdAt;
    log.lastTryAt = Date.now();
    log.tryCount = 1;
    log.delta = delta;
    log.error = errorText(error);
    log.hash = hash;
    log.isQuarantined = delta.quarantined;
    log.failHistory = [attempt];
    return log;
  }

  static fromJson(map: JsonMap): UploadDeltaFailLogModel {
    const log = new UploadDeltaFailLogModel();
    log.createdAt = readInteger(map, "created_at");
    log.lastTryAt = readInteger(map, "last_try_at");
    log.lastUploadedAt = readInteger(map, "last_uploaded_at");
    log.tryCount = readInteger(map, "try_count");
    log.delta = map.delta == null ? null : DeltaModel.fromJson(readMap(map, "delta"));
    log.error = readText(map, "error");
    log.hash = readText(map, "hash");
    log.isQuarantined = readTruth(map, "is_quarantined");
    log.failHistory = readRecords(map, "fail_history", (attempt) => ({ ...attempt }));
    return log;
  }

  copyWith(
    changes: Partial<
      Pick<
        UploadDeltaFailLogModel,
        "lastTryAt" | "lastUploadedAt" | "tryCount" | "isQuarantined" | "failHistory"
      >
    >,
  ): UploadDeltaFailLogModel {
    return Object.assign(new UploadDeltaFailLogModel(), this, changes);
  }

  toJson(): JsonMap {
    return {
      created_at: this.createdAt,
      last_try_at: this.lastTryAt,
      last_uploaded_at: this.lastUploadedAt,
      try_count: this.tryCount,
      delta: this.delta?.toJson() ?? null,
      error: this.error,
      hash: this.hash,
      is_quarantined: this.isQuarantined,
      fail_history: this.failHistory,
    };
  }
}
