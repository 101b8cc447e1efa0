import { betterAuth } from "better-auth";
import { createMailer } from "../mail/createMailer.ts";
import type { ServerSettings } from "../settings.ts";
import type { CloudDatabase } from "../storage/openDatabase.ts";
import { accountMails } from "./accountMails.ts";
import { ADDRESS_HEADER } from "./clientAddress.ts";
import { findProviders } from "./findProviders.ts";
import { signInElsewhere } from "./signInProviders.ts";

const LOCAL = "http://localhost";
const DAY = 24 * 60 * 60;

/** By this name, browsers take no cookie from a neighbour that would sign the reader in to another account. */
const ownCookies = {
  cookiePrefix: "__Host-verolind",
  useSecureCookies: false,
  defaultCookieAttributes: { secure: true },
};

export type Accounts = ReturnType<typeof createAccounts>;

/** Who has an account, and who is signed in. */
export function createAccounts(database: CloudDatabase, secret: string, settings: ServerSettings) {
  const mails = accountMails(createMailer(settings), settings.address);
  return betterAuth({
    appName: "Verolind",
    baseURL: settings.address,
    basePath: "/api/auth",
    // Without an address, the app is opened on this very machine, while it is developed at another port.
    trustedOrigins: settings.address.startsWith(LOCAL) ? [`${LOCAL}:*`] : [],
    secret,
    database,
    telemetry: { enabled: false },
    logger: { level: "error" },
    emailAndPassword: {
      enabled: true,
      minPasswordLength: 8,
      sendResetPassword: mails.sendPasswordReset,
      // Whoever knew the old one is out.
      revokeSessionsOnPasswordReset: true,
    },
    emailVerification: { expiresIn: DAY, sendVerificationEmail: mails.sendConfirmation },
    // A device that is opened once a year stays signed in.
    session: { expiresIn: 400 * DAY, updateAge: DAY },
    plugins: [findProviders(), signInElsewhere(settings)],
    // Counted for each address, and for all instances together.
    rateLimit: {
      enabled: true,
      storage: "database",
      customRules: { "/sign-in/email": { window: 60, max: 5 } },
    },
    advanced: {
      ipAddress: { ipAddressHeaders: [ADDRESS_HEADER] },
      // In tests it would be off, if nothing was said.
      disableOriginCheck: false,
      ...(settings.address.startsWith("https:") && ownCookies),
    },
  });
}
