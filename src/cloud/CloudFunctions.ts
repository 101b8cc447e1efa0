import { locate } from "@/platform/locator";
import { CloudConnection } from "./CloudConnection";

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

  private call(name: string, json: unknown = {}) {
    // Some of them go through all that the account holds.
    return this.connection.ask(`functions/${name}`, { method: "POST", json, timeout: 600_000 });
  }
}
