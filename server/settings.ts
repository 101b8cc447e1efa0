const MB = 1024 * 1024;

/** What whoever runs the server can choose, each by a variable of the same name. The README tells of them. */
export interface ServerSettings {
  port: number;
  /** Everything that the server keeps lies below this folder, but for what the next two take. */
  data: string;
  databaseUrl?: string;
  s3?: { url: string; region?: string; accessKeyId: string; secretAccessKey: string };
  /** Where readers open the app. Links in mails and the checks of the sign-in hold to it. */
  address: string;
  /** Whether a proxy in front tells whose request it hands on. */
  trustProxy: boolean;
  limits: Limits;
  /** Where mails are handed over: "smtps://user:password@mail.example.org". */
  smtpUrl?: string;
  mailFrom: string;
  /** Sign-in with Google, and backups in the readers' own Google Drive: Google has to know this server. */
  google?: GoogleSettings;
  /** Sign-in with Apple. */
  apple?: AppleSettings;
  /** A service that reads photographed pages, with the key that it knows us by. Without one, devices read them. */
  textRecognition?: { url: string; key: string };
  storeKeys: StoreKeys;
}

/** For the book stores whose open interface asks for one. */
export interface StoreKeys {
  aladin?: string;
  rakuten?: string;
}

export interface AppleSettings {
  clientId: string;
  teamId: string;
  keyId: string;
  privateKey: string;
  discovery: string;
}

export interface GoogleSettings {
  clientId: string;
  clientSecret: string;
  /** Where it tells how one signs in. */
  discovery: string;
  /** Where it asks its users, where it gives tokens, and where the files are. */
  accounts: string;
  tokens: string;
  api: string;
}

/** In bytes. */
export interface Limits {
  change: number;
  picture: number;
  archive: number;
  account: number;
}

export function readSettings(env: Record<string, string | undefined>): ServerSettings {
  const port = Number(env.PORT || 8080);
  const megabytes = (name: string, fallback: number) => Number(env[name] || fallback) * MB;
  const address = (env.ADDRESS || `http://localhost:${port}`).replace(/\/+$/, "");
  return {
    port,
    data: env.DATA || "data",
    databaseUrl: env.DATABASE_URL || undefined,
    s3: env.S3_URL
      ? {
          url: env.S3_URL.replace(/\/+$/, ""),
          region: env.S3_REGION || undefined,
          accessKeyId: env.S3_KEY_ID ?? "",
          secretAccessKey: env.S3_SECRET ?? "",
        }
      : undefined,
    address,
    trustProxy: Boolean(env.TRUST_PROXY),
    smtpUrl: env.SMTP_URL || undefined,
    mailFrom: env.MAIL_FROM || `Verolind <verolind@${new URL(address).hostname}>`,
    google: readGoogle(env),
    apple: readApple(env),
    textRecognition: env.TEXT_RECOGNITION_URL
      ? { url: env.TEXT_RECOGNITION_URL, key: env.TEXT_RECOGNITION_KEY ?? "" }
      : undefined,
    storeKeys: { aladin: env.ALADIN_KEY || undefined, rakuten: env.RAKUTEN_KEY || undefined },
    limits: {
      change: megabytes("LIMIT_CHANGE_MB", 1),
      picture: megabytes("LIMIT_PICTURE_MB", 15),
      archive: megabytes("LIMIT_ARCHIVE_MB", 1024),
      account: megabytes("LIMIT_ACCOUNT_MB", 5 * 1024),
    },
  };
}

function readGoogle(env: Record<string, string | undefined>): GoogleSettings | undefined {
  const { GOOGLE_CLIENT_ID: clientId, GOOGLE_CLIENT_SECRET: clientSecret } = env;
  if (!clientId || !clientSecret) return undefined;
  // Tests have one that answers as Google does.
  const standIn = env.GOOGLE_STAND_IN;
  return {
    clientId,
    clientSecret,
    discovery: `${standIn || "https://accounts.google.com"}/.well-known/openid-configuration`,
    accounts: standIn || "https://accounts.google.com",
    tokens: standIn || "https://oauth2.googleapis.com",
    api: standIn || "https://www.googleapis.com",
  };
}

function readApple(env: Record<string, string | undefined>): AppleSettings | undefined {
  const { APPLE_CLIENT_ID: clientId, APPLE_TEAM_ID: teamId, APPLE_KEY_ID: keyId } = env;
  // A line break can't be written in every kind of setting.
  const privateKey = env.APPLE_PRIVATE_KEY?.replaceAll("\\n", "\n");
  if (!clientId || !teamId || !keyId || !privateKey) return undefined;
  const discovery = `${env.APPLE_STAND_IN || "https://appleid.apple.com"}/.well-known/openid-configuration`;
  return { clientId, teamId, keyId, privateKey, discovery };
}
