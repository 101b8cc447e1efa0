import { UserCloud } from "@/cloud/UserCloud";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { UserBloc } from "@/state/UserBloc";
import { SyncStateRepo } from "@/storage/single/SyncStateRepo";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { InitialSyncResultRepo, type ReuploadDbResult } from "@/storage/sync/InitialSyncResultRepo";
import { KnownChangeRepo } from "@/storage/sync/KnownChangeRepo";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { AccountData, isOutOfRoom } from "../AccountData";
import { ApplyDownloadedDeltasUseCase } from "../ApplyDownloadedDeltasUseCase";
import { DownloadDeltas } from "../DownloadDeltas";
import { GiveBackLostChanges } from "../GiveBackLostChanges";
import { UploadDeltas } from "../UploadDeltas";

export type ReuploadMessage = "message1" | "message2" | "message3";
export type TellReupload = (progress: number, message?: ReuploadMessage) => void;

/** Makes the database of this device that of the account, and removes the changes that it already holds. */
export class ReuploadDb {
  constructor(
    private readonly account = locate(AccountData),
    private readonly document = locate(UserCloud),
    private readonly results = locate(InitialSyncResultRepo),
    private readonly events = locate(SyncEventBus),
  ) {}

  /** What fails is done at another start, from there on. */
  async run(result: ReuploadDbResult, tell: TellReupload): Promise<void> {
    this.events.send({ type: "reuploadDb", running: true });
    try {
      await this.takeSteps(result, tell);
    } catch (error) {
      logError("The account keeps its database for now", error);
      if (isOutOfRoom(error)) await this.results.reupload.save({ ...result, refused_at: Date.now() });
    } finally {
      this.events.send({ type: "reuploadDb", running: false });
    }
  }

  private async takeSteps(result: ReuploadDbResult, tell: TellReupload): Promise<void> {
    const { new_db_version: version, old_db_version: oldVersion } = result;
    const step = async (flag: ReuploadStep, work: () => Promise<unknown>) => {
      if (result[flag]) return;
      await work();
      result[flag] = true;
      await this.results.reupload.save(result);
    };
    const deltas = locate(DeltaRepo);
    tell(0.1, "message1");
    await this.checkVersion(result);
    tell(0.2);
    try {
      await step("server_data_backed_up", () => this.account.backupUserData("Reupload DB"));
    } finally {
      tell(0.6, "message2");
    }
    await step("user_updated", async () => {
      result.last_applied_delta_uploaded_at = await this.bringTogether();
      const refused = await deltas.unsentDeltas();
      await this.account.uploadDatabaseFile(version);
      tell(0.7, "message3");
      await this.checkVersion(result);
      const isTaken = await this.account.takeDbVersion(version, { held: oldVersion, withSettings: false });
      if (!isTaken) throw new Error("Another device has replaced the account's data");
      // They came with the database. Sent later, they would undo what other devices do from now on.
      await deltas.markSent(refused);
      await locate(UserBloc).load();
    });
    tell(0.8);
    await step("old_db_deleted", () => this.account.deleteDatabaseFile(oldVersion));
    tell(0.9);
    await step("delete_delta_requested", async () => {
      await this.account.deleteChangesUntil(result.last_applied_delta_uploaded_at);
      await locate(KnownChangeRepo).forgetUntil(result.last_applied_delta_uploaded_at);
    });
    tell(0.95);
    await this.results.clearReupload();
    tell(1);
  }

  /**
   * The database is to hold all that the account has. What the account refuses as a change comes to it only in this way.
   * Answers when the account took the last change in it.
   */
  private async bringTogether(): Promise<number> {
    if (!(await locate(GiveBackLostChanges).call())) throw new Error("The server was put back too far");
    try {
      await locate(UploadDeltas).call({ ignoreBackoff: true });
    } catch (error) {
      // They come with the database, which a full account takes still, and by which it gets room again.
      if (!isOutOfRoom(error)) throw error;
    }
    await locate(DownloadDeltas).call();
    if (!(await locate(ApplyDownloadedDeltasUseCase).call()))
      throw new Error("Not everything could be fetched");
    return (await locate(SyncStateRepo).get())?.lastAppliedDeltaUploadedAt ?? 0;
  }

  /** Another device may have replaced the account's data meanwhile: those are to stay. */
  private async checkVersion({ new_db_version, old_db_version }: ReuploadDbResult): Promise<void> {
    const held = (await this.document.read())?.dbVersion;
    if (held !== old_db_version && held !== new_db_version)
      throw new Error("Another device has replaced the account's data");
  }
}

type ReuploadStep = {
  [Key in keyof ReuploadDbResult]: ReuploadDbResult[Key] extends boolean ? Key : never;
}[keyof ReuploadDbResult];
