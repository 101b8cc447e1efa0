import { locate } from "@/platform/locator";
import { CloudConnection, CloudError } from "./CloudConnection";

/** What the server does with the account's data when it is asked to. */
export class CloudFunctions {
  constructor(private readonly connection = locate(CloudConnection)) {}

  /** The server keeps a copy of the account's data as they are now. */
  async backupUserData(device: string, reason: string): Promise<boolean> {
    const { success } = await this.call("backup_user_data", { device, reason });
    return success === true;
  }

  async deleteDeltas(): Promise<boolean> {
    return (await this.call("delete_deltas")).success === true;
  }

  /** Announces an archive, which then goes to "backup/" and the id. */
  async setBackupZipDoc(device: string, reason: string): Promise<string> {
    const { backupId } = await this.call("set_backup_zip_doc", { device, reason });
    if (typeof backupId !== "string" || backupId === "") throw new TypeError("The server gave no backup id");
    return backupId;
  }

  async deleteBackupZipDoc(backupId: string): Promise<void> {
    await this.connection.ask(`backups/${encodeURIComponent(backupId)}`, { method: "DELETE" });
  }

  /** Erases the account and all that it holds. */
  async deleteUser(device: string): Promise<boolean> {
    try {
      return (await this.call("delete_user", {}, { Device: device })).success === true;
    } catch (error) {
      // The answer to an earlier try was lost on its way.
      if (error instanceof CloudError && error.code === "account-deleted") return true;
      throw error;
    }
  }

  private call(name: string, json: unknown = {}, headers?: Record<string, string>) {
    // Some of them go through all that the account holds.
    return this.connection.ask(`functions/${name}`, { method: "POST", json, headers, timeout: 600_000 });
  }
}
