import { AccountCloud } from "@/cloud/AccountCloud";
import { CloudError, UnreachableError } from "@/cloud/CloudConnection";
import { type JsonMap, readText, readTextOrNull, readTexts, readTruth } from "@/model/JsonMap";
import { askInWindow } from "@/platform/askInWindow";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { withTimeout } from "@/platform/withTimeout";
import { JsonPreference } from "@/storage/JsonPreference";
import { PreferencesRepo } from "@/storage/PreferencesRepo";
import { engineOfTexts } from "@/text/texts";

export interface AuthUser {
  uid: string;
  email: string;
  name: string;
  image: string | null;
  /** The ways in which he can sign in: "password", "google.com", "apple.com". */
  providerIds: string[];
  isVerified: boolean;
}

/** What became of a sign-in: a user, or why there is none. */
export interface AuthAttempt {
  user: AuthUser | null;
  error: string;
}

/** How the reader signs in at another service, and what he wants then. */
export interface OutsideSignIn {
  provider: "google" | "apple";
  isSignUp?: boolean;
  /** Asks nothing: the books of this device and those of the account come together. */
  joinsBooks?: boolean;
}

const userFormat = {
  fromJson: (map: JsonMap): AuthUser => ({
    uid: readText(map, "uid"),
    email: readText(map, "email"),
    name: readText(map, "name"),
    image: readTextOrNull(map, "image"),
    providerIds: readTexts(map, "providerIds"),
    isVerified: readTruth(map, "isVerified"),
  }),
  toJson: (user: AuthUser): JsonMap => ({ ...user }),
};

const UNSENT_SIGN_OUT = "sign_out_unsent";

/**
 * Knows the account that is signed in on this device. The device remembers it: without a network, and when the server has
 * ended the session, the reader is who he was.
 */
export class AuthService {
  private readonly remembered: JsonPreference<AuthUser>;
  /** Where windows are blocked, the sign-in takes the place of the app, which then starts anew. */
  private readonly left: JsonPreference<OutsideSignIn>;
  private signingOut: Promise<void> = Promise.resolve();

  constructor(
    private readonly accounts = locate(AccountCloud),
    private readonly preferences = locate(PreferencesRepo),
  ) {
    this.remembered = new JsonPreference(preferences, "signed_in_account", userFormat);
    this.left = new JsonPreference(preferences, "sign_in_elsewhere", {
      fromJson: (map) => map as OutsideSignIn,
      toJson: (signIn) => ({ ...signIn }),
    });
  }

  currentUser(): Promise<AuthUser | null> {
    return this.remembered.load();
  }

  signInWithEmail(email: string, password: string): Promise<AuthAttempt> {
    return this.attempt(() => this.accounts.signIn(email, password));
  }

  signUpWithEmail(email: string, password: string): Promise<AuthAttempt> {
    return this.attempt(() => this.accounts.signUp(email, password));
  }

  /** In a window of its own: call it within the reader's tap, before anything is waited for. */
  async signInAt(signIn: OutsideSignIn): Promise<AuthAttempt> {
    const answer = askInWindow(`/api/account/sign-in/${signIn.provider}`);
    await this.left.save(signIn);
    const word = await answer;
    await this.left.clear();
    if (word === "done") return this.attempt(async () => {});
    // On a slow line the window is gone before its last word comes: the server knows how it went.
    if (word === "closed" && !(await this.preferences.getBool(UNSENT_SIGN_OUT))) {
      const attempt = await this.attempt(async () => {});
      if (attempt.user) return attempt;
    }
    return { user: null, error: windowErrors[word] ?? "web-context-canceled" };
  }

  /** What a sign-in came to that took the place of the app. Null when there was none. */
  async finishSignInElsewhere(): Promise<{ signIn: OutsideSignIn; attempt: AuthAttempt } | null> {
    const signIn = await this.left.load();
    if (!signIn) return null;
    const attempt = await this.attempt(async () => {});
    // Without an answer the next start asks again.
    if (attempt.error !== "unreachable") await this.left.clear();
    return { signIn, attempt };
  }

  /** Asks the server who is signed in; nobody, when the session has ended. */
  async reload(): Promise<AuthUser | null> {
    const account = await this.accounts.current();
    if (!account) return null;
    const { id: uid, email, name, image = null, emailVerified: isVerified } = account;
    const user = { uid, email, name, image, isVerified, providerIds: await this.accounts.providers() };
    await this.remembered.save(user);
    return user;
  }

  async signOut(): Promise<void> {
    await this.remembered.clear();
    // Without a network the server learns of it later.
    await this.preferences.setBool(UNSENT_SIGN_OUT, true);
    await withTimeout(this.finishSignOut()).catch((error) => logError(String(error)));
  }

  finishSignOut(): Promise<void> {
    this.signingOut = this.signingOut.then(() => this.sendSignOut());
    return this.signingOut;
  }

  private async sendSignOut(): Promise<void> {
    if (!(await this.preferences.getBool(UNSENT_SIGN_OUT))) return;
    try {
      await this.accounts.signOut();
      await this.preferences.remove(UNSENT_SIGN_OUT);
    } catch (error) {
      logError("The server doesn't know of the sign-out yet", error);
    }
  }

  sendVerificationEmail(email: string): Promise<void> {
    return this.accounts.sendVerificationEmail(email, engineOfTexts.language);
  }

  sendPasswordReset(email: string): Promise<void> {
    return this.accounts.sendPasswordReset(email, engineOfTexts.language);
  }

  findUserByEmail(email: string): Promise<string[]> {
    return this.accounts.findUserByEmail(email);
  }

  private async attempt(signIn: () => Promise<unknown>): Promise<AuthAttempt> {
    try {
      // Its late answer would end the new session.
      await this.signingOut;
      await signIn();
      await this.preferences.remove(UNSENT_SIGN_OUT);
      const user = await this.reload();
      return { user, error: user ? "" : "web-context-canceled" };
    } catch (error) {
      return { user: null, error: errorCodeOf(error) };
    }
  }
}

/** How the last page of the window calls what went wrong. */
const windowErrors: Record<string, string> = {
  closed: "ERROR_GOOGLE_SIGN_IN_ABORTED",
  access_denied: "ERROR_GOOGLE_SIGN_IN_ABORTED",
  account_not_linked: "ERROR_ACCOUNT_EXISTS_WITH_DIFFERENT_CREDENTIAL",
  "not-offered": "not-offered",
  "too-many-requests": "too-many-requests",
};

const serverErrors: Record<string, string> = {
  INVALID_EMAIL_OR_PASSWORD: "wrong-password",
  USER_ALREADY_EXISTS: "email-already-in-use",
  USER_ALREADY_EXISTS_USE_ANOTHER_EMAIL: "email-already-in-use",
  VALIDATION_ERROR: "invalid-email",
  INVALID_EMAIL: "invalid-email",
  PASSWORD_TOO_SHORT: "ERROR_WEAK_PASSWORD",
};

/** What went wrong, in words that `authErrorMessage` knows. */
export function errorCodeOf(error: unknown): string {
  if (error instanceof UnreachableError) return "unreachable";
  if (error instanceof CloudError)
    return error.status === 429 ? "too-many-requests" : (serverErrors[error.code] ?? error.code);
  return error instanceof Error ? error.message : String(error);
}
