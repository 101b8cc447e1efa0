import { CloudFunctions } from "@/cloud/CloudFunctions";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { UserBloc } from "@/state/UserBloc";
import { DeleteLocalUserDataUseCase } from "@/storage/copies/DeleteLocalUserDataUseCase";
import { localBackupFolder } from "@/storage/copies/localBackupFolders";
import { MakeLocalBackupUseCase } from "@/storage/copies/MakeLocalBackupUseCase";
import { DeviceIdStore } from "@/storage/sync/DeviceIdStore";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";

/** Erases the account, and with it what this device holds. Answers whether it was done: else all is as it was. */
export class DeleteAccountUseCase {
  constructor(
    private readonly functions = locate(CloudFunctions),
    private readonly deviceId = locate(DeviceIdStore),
    private readonly events = locate(SyncEventBus),
  ) {}

  async call(): Promise<boolean> {
    await this.events.stop();
    try {
      await keepCopyOfAccount();
      if (!(await this.functions.deleteUser(await this.deviceId.get())))
        throw new Error("The server refuses");
    } catch (error) {
      logError("The account could not be deleted", error);
      this.events.send({ type: "start" });
      return false;
    }
    await leaveErasedAccount();
    return true;
  }
}

export async function leaveErasedAccount(): Promise<void> {
  await locate(UserBloc).signOut();
  await locate(DeleteLocalUserDataUseCase)
    .call()
    .catch((error) => logError("Not everything could be deleted here", error));
}

/** The one way back to the books of an account that is gone. */
export async function keepCopyOfAccount(): Promise<void> {
  await locate(MakeLocalBackupUseCase).call(localBackupFolder, `da_${Date.now()}.db`);
}
