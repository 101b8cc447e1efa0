import { ErrorForReader } from "@/text/ErrorForReader";

/** A backup that can't be made or used. */
export class BackupFileError extends ErrorForReader {
  override name = "BackupFileError";
}
