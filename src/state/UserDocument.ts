import { CloudError } from "@/cloud/CloudConnection";
import { UserCloud } from "@/cloud/UserCloud";
import { changedFields, withFields } from "@/model/changedFields";
import { isSameValue } from "@/model/isSameValue";
import type { JsonMap } from "@/model/JsonMap";
import { SettingsModel } from "@/model/settings/SettingsModel";
import { RealUserModel } from "@/model/sync/RealUserModel";
import { UserModel } from "@/model/sync/UserModel";
import { locate } from "@/platform/locator";
import { KnownDocumentRepo } from "@/storage/single/KnownDocumentRepo";
import { SettingsRepo } from "@/storage/single/SettingsRepo";
import { UserRepo } from "@/storage/single/UserRepo";
import { DeviceIdStore } from "@/storage/sync/DeviceIdStore";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";

/** The first sync and the server look after these. */
const NOT_OURS = ["uid", "active", "dbVersion", "uploader", "force_reupload_db", "updated_at", "created_at"];

interface Pulled {
  user: UserModel;
  /** Another device has replaced the account's data, and they have to be fetched. */
  isReplaced: boolean;
}

/**
 * Keeps the reader's record and settings the same here and in the account's document. What the server had when we last met
 * is remembered: whatever differs from that was changed here, and is sent as soon as the server can be reached.
 */
export class UserDocument {
  private turn: Promise<unknown> = Promise.resolve();

  constructor(
    private readonly cloud = locate(UserCloud),
    private readonly users = locate(UserRepo),
    private readonly settings = locate(SettingsRepo),
    private readonly known = locate(KnownDocumentRepo),
    private readonly deviceId = locate(DeviceIdStore),
    private readonly firstSync = locate(InitialSyncResultRepo),
  ) {}

  /** Writes the whole document. Only then the reader counts as known here. */
  create(user: UserModel): Promise<void> {
    return this.inTurn(async () => {
      const document = await this.documentOf(user);
      await this.cloud.write(document, await this.deviceId.get());
      await this.users.save(user);
      await this.known.remember(document);
    });
  }

  /** Takes over what other devices have changed, under what was changed here. Null when the account has no document. */
  pull(): Promise<Pulled | null> {
    return this.inTurn(async () => {
      const answer = await this.cloud.read();
      if (!answer) return null;
      const user = UserModel.fromJson(answer);
      const before = await this.users.get();
      if (!user.active) {
        await this.users.save(before ? Object.assign(before, { active: false }) : user);
        return { user, isReplaced: false };
      }
      // After a sign-in that was cut short, the books here have not met those of the account.
      if (!before && !(await this.firstSync.isPending())) await this.firstSync.setSelectorNotFinished(true);
      const isPending = await this.firstSync.isPending();
      const isReplaced =
        before !== null && before.dbVersion !== user.dbVersion && !(await this.isOwnVersion(user.dbVersion));
      // Noted down first: a device that was stopped in between would keep the old data for good.
      if (isReplaced && hasLost(answer, before.dbVersion)) await this.expectMerge(isPending);
      else if (isReplaced) await this.expectDownload(isPending);

      const local = (await this.settings.get()) ?? SettingsModel.defaults();
      const settings = (answer.settings ? this.settings.parse(answer.settings) : local).toJson();
      const theirs = { ...user.toJson(), settings };
      const own = before ? await this.unsentFields(before) : {};
      const merged = withFields(theirs, own);
      const mergedUser = UserModel.fromJson(merged);
      await this.users.save(mergedUser);
      if (!isPending) {
        if (!isSameValue(local.toJson(), merged.settings))
          await this.settings.save(SettingsModel.fromJson(merged.settings));
        await this.known.remember(theirs);
        await this.send(answer.settings ? own : { ...own, settings });
      }
      return { user: mergedUser, isReplaced: isReplaced && !isPending };
    });
  }

  /** Sends what was changed here. */
  push(): Promise<void> {
    return this.inTurn(async () => {
      const user = await this.users.get();
      if (user) await this.send(await this.unsentFields(user));
    });
  }

  forget(): Promise<unknown> {
    return this.inTurn(() => this.known.delete());
  }

  private async send(fields: JsonMap): Promise<void> {
    const known = await this.known.get();
    if (!known || Object.keys(fields).length === 0) return;
    try {
      await this.cloud.update({ ...fields, updated_at: Date.now() }, await this.deviceId.get());
    } catch (error) {
      // There is none any more: the server was put back to an earlier state.
      if (!(error instanceof CloudError && error.code === "no-document")) throw error;
      await this.cloud.write(withFields(known.toJson(), fields), await this.deviceId.get());
    }
    await this.known.remember(withFields(known.toJson(), fields));
  }

  /** Until device and account have met, the settings here belong to other data. */
  private async unsentFields(user: UserModel): Promise<JsonMap> {
    const known = await this.known.get();
    if (!known || (await this.firstSync.isPending())) return {};
    const fields = changedFields(known.toJson(), await this.documentOf(user));
    const ours = Object.entries(fields).filter(
      ([path]) => !NOT_OURS.includes(path.replace(/^settings\./, "")),
    );
    return Object.fromEntries(ours);
  }

  private async documentOf(user: UserModel): Promise<JsonMap> {
    const settings = (await this.settings.get()) ?? SettingsModel.defaults();
    return new RealUserModel(user, settings).toJson();
  }

  /** The server was put back to an earlier state, and lacks what this device has. */
  private async expectMerge(isPending: boolean): Promise<void> {
    const { download, merge } = this.firstSync;
    const begun = await download.load();
    if (isPending && !begun) return;
    await merge.save(this.firstSync.newMerge({ is_put_back: true }));
    await download.clear();
  }

  private async expectDownload(isPending: boolean): Promise<void> {
    const { download } = this.firstSync;
    const begun = await download.load();
    // One that was begun has to begin anew; where another way was chosen, it goes on.
    if (begun || !isPending)
      await download.save({
        ...this.firstSync.newDownload(),
        replaces_own_data: begun?.replaces_own_data ?? false,
      });
  }

  /** This device has stored them itself, and was stopped before it could note that down. */
  private async isOwnVersion(version: number): Promise<boolean> {
    const { upload, reupload } = this.firstSync;
    const begun = await Promise.all([upload.load(), reupload.load()]);
    return begun.some((result) => result?.new_db_version === version);
  }

  private inTurn<T>(work: () => Promise<T>): Promise<T> {
    const done = this.turn.then(work);
    this.turn = done.catch(() => {});
    return done;
  }
}

/** Whether the account's data have not taken the place of this version, but were put back to an earlier one. */
function hasLost({ dbVersion, replaced_db_versions: replaced = [] }: JsonMap, version: number): boolean {
  if (dbVersion < version) return true;
  // Older apps didn't note which version they replaced.
  return replaced.length > 0 && version >= replaced[0] && !replaced.includes(version);
}
