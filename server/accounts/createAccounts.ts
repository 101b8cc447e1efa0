import { betterAuth } from "better-auth";
import type { ServerSettings } from "../settings.ts";
import type { CloudDatabase } from "../storage/openDatabase.ts";
import { ADDRESS_HEADER } from "./clientAddress.ts";
import { findProviders } from "./findProviders.ts";

const LOCAL = "http://localhost";
const DAY = 24 * 60 * 60;

export type Accounts = ReturnType<typeof createAccounts>;

/** Who has an account, and who is signed in. */
export function createAccounts(database: CloudDatabase, secret: string, settings: ServerSettings) {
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
    emailAndPassword: { enabled: true },
    // A device that is opened once a year stays signed in.
    session: { expiresIn: 400 * DAY, updateAge: DAY },
    plugins: [findProviders()],
    // Counted for each address, and for all instances together.
    rateLimit: { enabled: true, storage: "database" },
    advanced: { ipAddress: { ipAddressHeaders: [ADDRESS_HEADER] } },
  });
}
