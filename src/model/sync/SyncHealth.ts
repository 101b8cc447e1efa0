import { type JsonMap, readInteger, readIntegerOrNull, readTextOrNull, readTexts } from "../JsonMap";

/** How the sync stands, for the page that tells of it. */
export interface SyncHealth {
  lastSuccessfulUploadAt: number;
  lastSuccessfulDownloadAt: number;
  pendingUploadCount: number;
  quarantinedCount: number;
  /** The records whose changes are held back, by type and key. */
  quarantinedModelKeys: string[];
  pendingDownloadCount: number;
  lastError: string | null;
  lastErrorAt: number | null;
}

export const syncHealthFormat = {
  fromJson: (map: JsonMap): SyncHealth => ({
    lastSuccessfulUploadAt: readInteger(map, "lastSuccessfulUploadAt"),
    lastSuccessfulDownloadAt: readInteger(map, "lastSuccessfulDownloadAt"),
    pendingUploadCount: readInteger(map, "pendingUploadCount"),
    quarantinedCount: readInteger(map, "quarantinedCount"),
    quarantinedModelKeys: readTexts(map, "quarantinedModelKeys"),
    pendingDownloadCount: readInteger(map, "pendingDownloadCount"),
    lastError: readTextOrNull(map, "lastError"),
    lastErrorAt: readIntegerOrNull(map, "lastErrorAt"),
  }),
  toJson: (health: SyncHealth): JsonMap => ({ ...health }),
};
