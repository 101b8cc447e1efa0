import { locate } from "@/platform/locator";
import { UserBloc } from "@/state/UserBloc";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { InitialUpload, type UploadOptions } from "@/sync/first/InitialUpload";

/**
 * Thousands of books would take long to travel one by one. So the sync rests while they come in, and then the account gets
 * all data of this device at once.
 */
export class AccountImport {
  readonly isSignedIn = locate(UserBloc).isSignedIn;
  readonly upload: UploadOptions;

  constructor(sourceTitle: string) {
    this.upload = { reason: `import from ${sourceTitle}`, skipDeleteImages: true };
  }

  async begin(): Promise<void> {
    if (!this.isSignedIn) return;
    await locate(SyncEventBus).stop();
    await locate(InitialUpload).prepare(this.upload);
  }

  /** Without a new book, the changes that waited before go on their way as always. */
  async cancel(): Promise<void> {
    if (!this.isSignedIn) return;
    await locate(InitialSyncResultRepo).upload.clear();
    locate(SyncEventBus).send({ type: "start" });
  }
}
