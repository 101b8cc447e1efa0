import { locate } from "@/platform/locator";
import { CloudConnection } from "./CloudConnection";

export interface CloudAccount {
  id: string;
  email: string;
  name: string;
  image?: string | null;
  emailVerified: boolean;
}

/** Who is signed in, as the server sees it. Refusals are a `CloudError` with the code of the accounts. */
export class AccountCloud {
  constructor(private readonly connection = locate(CloudConnection)) {}

  /** Makes an account and signs in to it. */
  async signUp(email: string, password: string): Promise<CloudAccount> {
    const json = { email, password, name: "" };
    return (await this.post<{ user: CloudAccount }>("sign-up/email", json)).user;
  }

  async signIn(email: string, password: string): Promise<CloudAccount> {
    return (await this.post<{ user: CloudAccount }>("sign-in/email", { email, password })).user;
  }

  async signOut(): Promise<void> {
    await this.post("sign-out", {});
  }

  /** Null when nobody is signed in here. */
  async current(): Promise<CloudAccount | null> {
    return (await this.connection.ask<{ user: CloudAccount } | null>("auth/get-session"))?.user ?? null;
  }

  /** The ways to sign in that the signed-in account has. */
  async providers(): Promise<string[]> {
    return (await this.connection.ask<{ providerIds: string[] }>("providers")).providerIds;
  }

  /** The link in the mail confirms that the address is the reader's. */
  async sendVerificationEmail(email: string, language: string): Promise<void> {
    await this.post("send-verification-email", { email }, language);
  }

  /** The link in the mail leads to a new password. */
  async sendPasswordReset(email: string, language: string): Promise<void> {
    await this.post("request-password-reset", { email }, language);
  }

  /** The ways to sign in that an address has: "password", "google.com", "apple.com". */
  async findUserByEmail(email: string): Promise<string[]> {
    const request = { method: "POST", body: new URLSearchParams({ email }) } as const;
    const { providerIds } = await this.connection.ask<{ providerIds?: string[] }>(
      "functions/find_user_by_email",
      request,
    );
    return providerIds ?? [];
  }

  private post<T>(path: string, json: unknown, language?: string): Promise<T> {
    const headers = language ? { "Accept-Language": language } : undefined;
    return this.connection.ask<T>(`auth/${path}`, { method: "POST", json, headers });
  }
}
