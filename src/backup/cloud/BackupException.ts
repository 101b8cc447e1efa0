import { DiskFullError } from "@/platform/database";
import { BackupFileError } from "@/storage/copies/BackupFileError";
import { ErrorForReader } from "@/text/ErrorForReader";
import { lookupText } from "@/text/texts";

/**
 * - "0": there is no network
 * - "100": the archive could not be made, "200": it could not be sent, "300": a backup could not be deleted
 * - "400": there is no folder for iCloud
 * - "401", "402": no Google account, when the reader asked for something, or for the automatic backup
 * - "404": the backup is not there any more, "507": there is no room for another
 * - "9999": a backup could not be fetched
 */
type Code = "0" | "100" | "200" | "300" | "400" | "401" | "402" | "404" | "507" | "9999";

/** Something about the backups elsewhere that failed. */
export class BackupException extends ErrorForReader {
  override name = "BackupException";

  constructor(
    readonly code: Code,
    message: string,
    cause?: unknown,
  ) {
    super(message, { cause });
  }
}

/** A backup that didn't get away. */
export function toBackupException(error: unknown, text = lookupText("backupError")): Error {
  // What is gone here is the place that it was sent to.
  const isGone = error instanceof BackupException && error.code === "404";
  if (!isGone && (error instanceof BackupException || error instanceof DiskFullError)) return error;
  if (error instanceof BackupFileError) return new BackupException("100", error.message, error);
  return new BackupException("200", text, error);
}
