/** A backup that can't be made or used. Its message is for the reader. */
export class BackupFileError extends Error {
  override name = "BackupFileError";
}
