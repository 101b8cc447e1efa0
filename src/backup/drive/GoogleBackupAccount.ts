import { askDriveAccess, type DriveAccess, leaveDrive } from "@/cloud/driveAccess";
import { operatorSettings } from "@/cloud/operatorSettings";
import { askInWindow } from "@/platform/askInWindow";
import { EventStream } from "@/platform/EventStream";
import { lookupText } from "@/text/texts";
import { BackupException } from "../cloud/BackupException";

export type GoogleUser = DriveAccess["account"];

/** A refusal of the Drive itself. */
export class DriveRequestError extends Error {
  constructor(readonly status: number) {
    super(`The Drive answered ${status}`);
  }
}

/** What an answer of the Drive means for a backup. Status 0 stands for no answer. */
export function driveFailure(status: number, answer = ""): Error {
  if (status === 0) return new BackupException("0", lookupText("backupNoNetwork"));
  if (status === 404) return new BackupException("404", lookupText("backupGone"));
  const isFull = answer.includes("storageQuotaExceeded");
  return isFull
    ? new BackupException("507", lookupText("backupGoogleDriveFull"))
    : new DriveRequestError(status);
}

/** Access may end a little before Google says so. */
const MARGIN_SECONDS = 60;

/** Whose Google Drive the backups lie in. Apart from the account that the reader may have with us. */
export class GoogleBackupAccount {
  readonly changes = new EventStream<{ before: GoogleUser | null; after: GoogleUser | null }>();
  /** Whether our server knows the way there; null until it was asked. */
  isOffered: boolean | null = null;
  private user: GoogleUser | null = null;
  private access: { token: string; api: string; until: number } | null = null;

  get current(): GoogleUser | null {
    return this.user;
  }

  /** Takes up the account that was connected before. Null when there is none; fails without a network. */
  async signInSilently(): Promise<GoogleUser | null> {
    if (operatorSettings().google === false) {
      this.isOffered = false;
      return null;
    }
    const answer = await askDriveAccess();
    this.isOffered = answer !== "notOffered";
    if (typeof answer === "string") {
      this.become(null);
      return null;
    }
    const { accessToken, seconds, api, account } = answer;
    this.access = { token: accessToken, api, until: Date.now() + (seconds - MARGIN_SECONDS) * 1000 };
    this.become(account);
    return this.user;
  }

  /** Lets the reader choose an account. Null when he thinks better of it. */
  async signIn(): Promise<GoogleUser | null> {
    return (await askInWindow("/api/drive/start")) === "done" ? this.signInSilently() : null;
  }

  /** The access stays allowed, so that coming back is easy. */
  async logOut(): Promise<void> {
    this.become(null);
    await leaveDrive();
  }

  /** Takes the access back, too. */
  async disconnect(): Promise<void> {
    this.become(null);
    await leaveDrive(true);
  }

  /** Asks the Drive for something, by a path of its interface. */
  async request(path: string, init: RequestInit = {}): Promise<Response> {
    try {
      let answer = await this.ask(path, init);
      if (answer.status === 401) {
        // Access can end before its time. If it was taken back, there is no new one.
        this.access = null;
        answer = await this.ask(path, init);
      }
      if (!answer.ok) throw driveFailure(answer.status, await answer.text());
      return answer;
    } catch (error) {
      throw error instanceof TypeError ? driveFailure(0) : error;
    }
  }

  private async ask(path: string, init: RequestInit): Promise<Response> {
    const { api, token } = await this.fresh();
    const headers = { ...init.headers, Authorization: `Bearer ${token}`, "X-Goog-AuthUser": "0" };
    return fetch(`${api}${path}`, { ...init, headers });
  }

  private async fresh(): Promise<{ token: string; api: string }> {
    if (!this.access || Date.now() > this.access.until) await this.signInSilently();
    if (!this.access) throw new BackupException("401", lookupText("backupSignInNeeded"));
    return this.access;
  }

  private become(after: GoogleUser | null): void {
    const before = this.user;
    this.user = after;
    if (!after) this.access = null;
    if (before?.email !== after?.email) this.changes.send({ before, after });
  }
}
