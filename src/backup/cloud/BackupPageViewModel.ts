import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { UserBloc } from "@/state/UserBloc";
import { ViewModel } from "@/state/ViewModel";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { DriveBackupStore, type DriveStorageQuota } from "../drive/DriveBackupStore";
import { DriveRequestError, GoogleBackupAccount, type GoogleUser } from "../drive/GoogleBackupAccount";
import { ICloudFolder } from "../icloud/ICloudFolder";

type BackupAccountKind = "none" | "googleDrive" | "iCloud";

interface BackupAccountState {
  status: "loading" | "success" | "failure";
  kind: BackupAccountKind;
  user: GoogleUser | null;
  quota: DriveStorageQuota | null;
  /** Nobody could say which account is connected, or what there is to choose from. */
  isUnreachable: boolean;
}

const nobody: BackupAccountState = {
  status: "failure",
  kind: "none",
  user: null,
  quota: null,
  isUnreachable: false,
};

type Connection = "connected" | "noAccount" | "refused" | "failed";

/** Which account the reader's backups lie in. */
export class BackupPageViewModel extends ViewModel<BackupAccountState> {
  constructor(
    /** Tells the reader that Google lets nobody to his backups until he agrees anew. */
    private readonly tellRefusal: () => void,
    private readonly google = locate(GoogleBackupAccount),
    private readonly drive = locate(DriveBackupStore),
    private readonly iCloud = locate(ICloudFolder),
    private readonly preferences = locate(PreferencesRepo),
  ) {
    super({ ...nobody, status: "loading" });
  }

  /** Whether our server can lead to a Google Drive. */
  get isDriveOffered(): boolean {
    return this.google.isOffered === true;
  }

  /** Whether the reader has signed in here with the same Google account: he leaves it in both places. */
  get signsOutToo(): boolean {
    const reader = locate(UserBloc).user;
    const isSame = reader !== null && reader.email === this.state.user?.email;
    return isSame && reader.providerIds.includes("google.com");
  }

  override start(): void {
    // Also when he leaves the account on another page.
    this.own(this.google.changes.listen(({ before, after }) => before && !after && this.setState(nobody)));
    void this.takeUp();
  }

  /** Asks once more for the account that was connected before. */
  async retry(): Promise<void> {
    this.setState({ status: "loading", isUnreachable: false });
    await this.takeUp();
  }

  /** Lets the reader choose a Google account. */
  async connectGoogle(): Promise<Connection> {
    this.setState({ status: "loading" });
    return this.take(() => this.google.signIn());
  }

  /** Lets the reader choose his iCloud folder. */
  async connectICloud(): Promise<void> {
    if (!(await this.iCloud.choose())) return;
    await this.preferences.setBool("is_using_icloud", true);
    this.setState({ status: "success", kind: "iCloud" });
  }

  async loadQuota(): Promise<void> {
    if (this.state.kind === "iCloud") return;
    await this.latest(
      "quota",
      () => this.drive.quota(),
      (quota) => this.setState({ quota }),
    );
  }

  async logOut(): Promise<void> {
    const { signsOutToo } = this;
    if (this.state.kind === "iCloud") {
      await this.preferences.setBool("is_using_icloud", false);
      // Else there would be no way on to a Google Drive: nobody has asked yet whether there is one.
      if (this.google.isOffered === null)
        await this.google.signInSilently().catch((error) => logError("e =", error));
    } else await this.google.logOut();
    if (signsOutToo) await locate(UserBloc).signOut();
    this.setState({ ...nobody, isUnreachable: this.google.isOffered === null });
  }

  /** After the Drive has refused us: only a new consent helps. */
  async disconnectGoogle(): Promise<void> {
    await this.google.disconnect().catch((error) => logError("e =", error));
    this.setState(nobody);
  }

  private async takeUp(): Promise<void> {
    if (await this.preferences.getBool("is_using_icloud")) {
      this.setState({ status: "success", kind: "iCloud" });
    } else {
      const connection = await this.take(() => this.google.signInSilently());
      if (connection === "failed") this.setState({ isUnreachable: true });
    }
  }

  private async take(signIn: () => Promise<GoogleUser | null>): Promise<Connection> {
    try {
      const user = await signIn();
      if (!user) {
        this.setState(nobody);
        return "noAccount";
      }
      const quota = await this.drive.quota();
      this.setState({ status: "success", kind: "googleDrive", user, quota });
      return "connected";
    } catch (error) {
      logError("The Google Drive can't be reached", error);
      const isRefused = error instanceof DriveRequestError && error.status === 401;
      if (isRefused) {
        await this.disconnectGoogle();
        if (this.isActive) this.tellRefusal();
      }
      this.setState(nobody);
      return isRefused ? "refused" : "failed";
    }
  }
}
