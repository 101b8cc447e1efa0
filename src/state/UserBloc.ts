import { AuthService, type AuthUser } from "@/cloud/AuthService";
import type { UserModel } from "@/model/sync/UserModel";
import { EventStream } from "@/platform/EventStream";
import { locate } from "@/platform/locator";
import { UserRepo } from "@/storage/single/UserRepo";

interface UserState {
  user: UserModel | null;
  /** What changed: "name", "image", "uid". */
  keys: string[];
}

/** Knows who is signed in. */
export class UserBloc {
  readonly stream = new EventStream<UserState>();
  private authUser: AuthUser | null = null;
  private current: UserModel | null = null;

  constructor(
    private readonly auth = locate(AuthService),
    private readonly repo = locate(UserRepo),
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
    this.authUser = this.auth.currentUser();
    this.current = this.authUser && before;
    // Left over from an account that is no longer signed in here.
    if (before && !this.authUser) await this.repo.delete();
    this.publishChange(["uid"]);
    return { before, after: this.current };
  }

  publishChange(keys: string[]): void {
    if (keys.length > 0) this.stream.send({ user: this.current, keys });
  }

  dispose(): void {
    this.stream.close();
  }
}
