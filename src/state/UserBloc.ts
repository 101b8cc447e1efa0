import { CloudError } from "@/cloud/CloudConnection";
import { LiveCloud } from "@/cloud/LiveCloud";
import { UserCloud } from "@/cloud/UserCloud";
import { changedFields } from "@/model/changedFields";
import { UserModel } from "@/model/sync/UserModel";
import { EventStream, type Unsubscribe } from "@/platform/EventStream";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { withTimeout } from "@/platform/withTimeout";
import { SettingsRepo } from "@/storage/single/SettingsRepo";
import { UserRepo } from "@/storage/single/UserRepo";
import { DeviceIdStore } from "@/storage/sync/DeviceIdStore";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { formattingLocale } from "@/text/formattingLocale";
import { type AuthAttempt, AuthService, type AuthUser, errorCodeOf } from "./AuthService";
import { AppEventBus } from "./eventBuses";
import { UserDocument } from "./UserDocument";

declare module "@/state/eventBuses" {
  interface AppEvents {
    /** Another device has replaced the account's data. */
    dbVersionChanged: object;
    accountDeletedElsewhere: object;
  }
}

export type SignInKind = "signInGoogle" | "signInApple" | "signInEmail" | "signUpEmail";

export interface SignInResult {
  kind: SignInKind;
  user: UserModel | null;
  /** Empty when it went well. */
  error: string;
  /** The session had ended, and the same reader is back. */
  isBack?: boolean;
}

interface UserState {
  user: UserModel | null;
  /** What changed: "name", "image", "uid". */
  keys: string[];
}

/** Knows who is signed in, and keeps his record and settings in step with his other devices. */
export class UserBloc {
  readonly stream = new EventStream<UserState>();
  /** The server has ended the session: nothing travels until the reader signs in again. */
  needsSignIn = false;
  private authUser: AuthUser | null = null;
  private current: UserModel | null = null;
  private followed: Unsubscribe[] = [];

  constructor(
    private readonly auth = locate(AuthService),
    private readonly repo = locate(UserRepo),
    private readonly document = locate(UserDocument),
    private readonly live = locate(LiveCloud),
  ) {}

  get user(): UserModel | null {
    return this.current;
  }

  get uid(): string | null {
    return this.authUser?.uid ?? null;
  }

  get isSignedIn(): boolean {
    return this.uid !== null;
  }

  /** Gives the user as this device knew him before, and as he is now. */
  async load(): Promise<{ before: UserModel | null; after: UserModel | null }> {
    const before = await this.repo.get();
    this.authUser = await this.auth.currentUser();
    console.debug("UserBloc::load() _firebaseUser =", this.uid);
    if (!this.authUser) {
      // Left over from an account that is no longer signed in here.
      if (before) await this.repo.delete();
      void this.auth.finishSignOut();
    } else {
      this.current = before;
      // A server that doesn't answer must not keep the reader from his books.
      const isKnown = await withTimeout(this.read()).catch((error) => this.onUnread(error));
      if (!isKnown && !before) await this.signOut();
      else await this.follow();
    }
    this.publishChange(["uid"]);
    return { before, after: this.current };
  }

  publishChange(keys: string[]): void {
    if (keys.length > 0) this.stream.send({ user: this.current, keys });
  }

  /** What a sign-in leads to: the account's user, or "ERROR_NEED_TO_SIGN_UP" when it has none yet. */
  async findUserFromRemote(kind: SignInKind, attempt: AuthAttempt): Promise<SignInResult> {
    const { user: authUser, error } = attempt;
    if (!authUser) return { kind, user: null, error };
    const held = this.current;
    if (held && held.uid !== authUser.uid) {
      await this.signOut();
      return { kind, user: held, error: "ERROR_ANOTHER_ACCOUNT" };
    }
    this.authUser = authUser;
    const { uid, email, name, image, providerIds } = authUser;
    try {
      const found = await locate(UserCloud).read();
      if (!found) {
        const user = UserModel.create(email, providerIds, { uid, name, image });
        return { kind, user, error: "ERROR_NEED_TO_SIGN_UP" };
      }
      const user = UserModel.fromJson(found);
      if (held) return await this.comeBack(kind, user);
      const firstSync = locate(InitialSyncResultRepo);
      // From here on the device counts as signed in, and its books have not met those of the account.
      if (!(await firstSync.upload.load())) await firstSync.setSelectorNotFinished(true);
      if (providerIds.length > 0) user.providerIds = providerIds;
      await this.document.forget();
      await this.repo.save(user);
      this.current = user;
    } catch (failure) {
      if (!held) await this.signOut();
      return { kind, user: null, error: errorCodeOf(failure) };
    }
    this.publishChange(["uid", "name", "image", "email", "providerIds"]);
    return { kind, user: this.current, error: "" };
  }

  /** Writes the account's first document. Fails without a trace when the server can't be reached. */
  async createUser(user: UserModel): Promise<void> {
    user.uploader = await locate(DeviceIdStore).get();
    const { upload, newUpload } = locate(InitialSyncResultRepo);
    // Noted down first: the books here have to follow, whatever becomes of the app.
    await upload.save(newUpload({ reason: "sign up" }));
    try {
      await this.document.create(withPlace(user));
    } catch (error) {
      await upload.clear();
      throw error;
    }
    this.current = user;
    this.publishChange(Object.keys(user.toJson()));
  }

  /** Stores a change of the user, and sends it as soon as the server can be reached. */
  async updateUser(change: Partial<Pick<UserModel, "name" | "image">>): Promise<void> {
    if (!this.current) return;
    const before = this.current.toJson();
    const user = withPlace(Object.assign(UserModel.fromJson(before), change));
    user.touch();
    await this.repo.save(user);
    this.current = user;
    this.publishChange(Object.keys(changedFields(before, user.toJson())));
    await this.push();
  }

  async signOut(): Promise<void> {
    console.debug("signOut() curUser =", this.uid);
    this.stopFollowing();
    await locate(SyncEventBus).stop();
    await this.auth.signOut();
    await this.repo.delete();
    await this.document.forget();
    // What was begun for this account must not go on with another.
    await locate(InitialSyncResultRepo).clear();
    this.authUser = null;
    this.current = null;
    this.needsSignIn = false;
    this.publishChange(["uid"]);
  }

  /** Asks the server whether the reader has confirmed his address meanwhile. */
  async reloadAuthUser(): Promise<AuthUser | null> {
    this.authUser = (await this.auth.reload()) ?? this.authUser;
    return this.authUser;
  }

  /** Only who signs in by password alone has to show that the address is his. */
  get needsEmailVerification(): boolean {
    const { providerIds = [], isVerified = true } = this.authUser ?? {};
    return providerIds.length === 1 && providerIds[0] === "password" && !isVerified;
  }

  dispose(): void {
    this.stopFollowing();
    this.stream.close();
  }

  /** Takes the account's document over. False when it has none. */
  private async read(): Promise<boolean> {
    const before = this.current;
    const pulled = await this.document.pull();
    this.needsSignIn = false;
    if (!pulled) {
      // It had one: the server was put back to an earlier state, and knows nothing of the books either.
      if (!before) return false;
      const { upload, newUpload } = locate(InitialSyncResultRepo);
      await upload.save(newUpload({ reason: "account without data" }));
      // Changes that were sent before the books would come back over what the reader writes from now on.
      await locate(SyncEventBus).stop();
      await this.document.create(Object.assign(before, { dbVersion: 0 }));
      return true;
    }
    const { user, isReplaced } = pulled;
    if (!this.authUser) return false;
    this.current = user;
    this.publishChange(Object.keys(changedFields(before?.toJson() ?? {}, user.toJson())));
    if (before?.active && !user.active) locate(AppEventBus).send({ type: "accountDeletedElsewhere" });
    if (before && isReplaced) {
      await locate(SyncEventBus).stop();
      locate(AppEventBus).send({ type: "dbVersionChanged" });
    }
    return true;
  }

  /** While device and account come together, the record changes hands: the next start looks again. */
  private async hearNews(): Promise<void> {
    if (!(await locate(InitialSyncResultRepo).isPending())) await this.read();
  }

  /** Off-line, or without a session, the device goes on with what it knows. */
  private onUnread(error: unknown): boolean {
    logError("UserBloc::load() error =", error);
    if (error instanceof CloudError && error.status === 401) {
      this.needsSignIn = true;
      this.publishChange(["session"]);
    }
    return this.current !== null;
  }

  private async push(): Promise<void> {
    await this.document.push().catch((error) => logError("What was changed is sent later:", error));
  }

  private async comeBack(kind: SignInKind, user: UserModel): Promise<SignInResult> {
    await this.follow();
    this.needsSignIn = false;
    this.publishChange(["session"]);
    return { kind, user, error: "", isBack: true };
  }

  private async follow(): Promise<void> {
    this.stopFollowing();
    this.followed = [
      locate(SettingsRepo).changes.listen(() => void this.push()),
      this.live.news.listen((news) => {
        if (news !== "changes") void this.hearNews().catch((error) => this.onUnread(error));
      }),
    ];
    this.live.open(await locate(DeviceIdStore).get());
  }

  private stopFollowing(): void {
    this.live.close();
    for (const stop of this.followed) stop();
    this.followed = [];
  }
}

function withPlace(user: UserModel): UserModel {
  user.timezoneName = Intl.DateTimeFormat().resolvedOptions().timeZone;
  user.timezoneOffset = Math.trunc(-new Date().getTimezoneOffset() / 60);
  user.localeName = formattingLocale();
  return user;
}
