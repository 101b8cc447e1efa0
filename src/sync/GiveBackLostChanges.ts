import { ChangeCloud } from "@/cloud/ChangeCloud";
import type { JsonMap } from "@/model/JsonMap";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { UserRepo } from "@/storage/single/UserRepo";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { type KnownChange, KnownChangeRepo } from "@/storage/sync/KnownChangeRepo";
import { AccountData } from "./AccountData";
import { UploadImageOnlyDeltas } from "./UploadImageOnlyDeltas";

const MOST_AT_ONCE = 100;
const MOST_CHARACTERS = 500_000;

/**
 * The server may have been put back to an earlier state, beneath devices that went on meanwhile. What it has lost it gets
 * again, from each of them, under the old names and in the old order: what it still has, it leaves out.
 */
export class GiveBackLostChanges {
  constructor(
    private readonly cloud = locate(ChangeCloud),
    private readonly known = locate(KnownChangeRepo),
    private readonly account = locate(AccountData),
    private readonly user = locate(UserRepo),
    private readonly results = locate(InitialSyncResultRepo),
  ) {}

  /** Before anything else is sent or fetched. False when too much is lost: the next start joins this shelf with the account's. */
  async call(): Promise<boolean> {
    const newest = await this.known.newest();
    if (!newest || (await this.isHeld(newest))) {
      await this.known.forgetOld();
      return true;
    }
    // Another device may have renewed the account's database, and the changes went with that.
    if ((await this.account.heldDbVersion()) !== (await this.user.get())?.dbVersion) return true;
    // This device may have learnt of that a moment ago: its changes belong to the old data until the new ones are here.
    if (await this.results.isPending()) return true;
    logError("The server was put back to an earlier state: it gets again what this device knows");
    const last = await this.known.lastForgotten();
    if (last && !(await this.isHeld(last))) {
      await this.results.merge.save(this.results.newMerge({ is_put_back: true }));
      return false;
    }
    await locate(UploadImageOnlyDeltas).sendLater(await this.account.uploadImages(() => {}));
    await this.sendAll();
    return true;
  }

  private async isHeld({ id, uploadedAt }: KnownChange): Promise<boolean> {
    const found = await this.cloud.read({ after: uploadedAt - 1, before: uploadedAt + 1, limit: 1 });
    return found.some(({ created_at, did }) => `${created_at}-${did}` === id);
  }

  /** They come back with the next download, at new times. Cut short before, all of it starts again. */
  private async sendAll(): Promise<void> {
    for (let after = 0; ; ) {
      const batch = fitting(await this.known.after(after, MOST_AT_ONCE));
      if (batch.length === 0) return;
      await this.cloud.upload(batch.map(({ map }) => map));
      after = batch.at(-1)!.uploadedAt;
    }
  }
}

/** As many as go in one request. */
function fitting(page: readonly KnownChange[]): KnownChange[] {
  let size = 0;
  return page.filter(({ map }, index) => {
    size += JSON.stringify(map satisfies JsonMap).length;
    return index === 0 || size <= MOST_CHARACTERS;
  });
}
