import readAddresses from "nodemailer/lib/addressparser";
import {
  type Environment,
  readAddress,
  readCount,
  readLogin,
  readMegabytes,
  readPort,
  readPrivateKey,
  readSwitch,
  readText,
  readTogether,
  readWebAddress,
} from "./setup/readValues.ts";
import { SetupError } from "./setup/SetupError.ts";

/** What whoever runs the server can choose, each by a variable of the same name. The README beside this file tells of them. */
export interface ServerSettings {
  port: number;
  /** The one address of this machine that is listened at; all when there is none. */
  host?: string;
  /** Everything that the server keeps lies below this folder, but for what the next two take. */
  data: string;
  databaseUrl?: string;
  /** At once, of each instance. */
  databaseConnections: number;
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

/** Whoever wrote something that can't be meant is told so: no server starts with it. */
export function readSettings(env: Environment): ServerSettings {
  const { host, port } = readPort(env);
  const trustProxy = readSwitch(env, "TRUST_PROXY");
  if (trustProxy && !readText(env, "ADDRESS"))
    throw new SetupError(
      "ADDRESS",
      "Behind a proxy it has to be set. Write what readers open, such as https://books.example.org",
    );
  const address = readAddress(env, `http://localhost:${port}`);
  return {
    port,
    host,
    data: readText(env, "DATA") ?? "data",
    databaseUrl: readLogin(env, "DATABASE_URL", /^postgres(ql)?:\/\//, "postgres://user:password@host/name"),
    // While one keeps other instances waiting, the tables are made by another.
    databaseConnections: readCount(env, "DATABASE_CONNECTIONS", 2, 10),
    s3: readS3(env),
    address,
    trustProxy,
    smtpUrl: readLogin(env, "SMTP_URL", /^smtps?:\/\/[^/]/, "smtps://user:password@mail.example.org"),
    mailFrom: readSender(env, `Verolind <verolind@${new URL(address).hostname}>`),
    google: readGoogle(env),
    apple: readApple(env),
    textRecognition: readTextRecognition(env),
    storeKeys: { aladin: readText(env, "ALADIN_KEY"), rakuten: readText(env, "RAKUTEN_KEY") },
    limits: {
      change: readMegabytes(env, "LIMIT_CHANGE_MB", 1),
      picture: readMegabytes(env, "LIMIT_PICTURE_MB", 15),
      archive: readMegabytes(env, "LIMIT_ARCHIVE_MB", 1024),
      account: readMegabytes(env, "LIMIT_ACCOUNT_MB", 5 * 1024),
    },
  };
}

function readS3(env: Environment): ServerSettings["s3"] {
  const found = readTogether(env, "S3_URL", "S3_KEY_ID", "S3_SECRET");
  if (!found) return undefined;
  const example = "https://s3.example.org/bucket";
  const url = readWebAddress("S3_URL", found.S3_URL, example);
  if (new URL(url).pathname === "/")
    throw new SetupError("S3_URL", `"${url}" names no bucket. Write ${example}`);
  return {
    url,
    region: readText(env, "S3_REGION"),
    accessKeyId: found.S3_KEY_ID,
    secretAccessKey: found.S3_SECRET,
  };
}

function readSender(env: Environment, usual: string): string {
  const value = readText(env, "MAIL_FROM") ?? usual;
  const [sender, ...others] = readAddresses(value);
  if (sender?.address && others.length === 0) return value;
  throw new SetupError("MAIL_FROM", `"${value}" isn't one address. Write Verolind <books@example.org>`);
}

function readTextRecognition(env: Environment): ServerSettings["textRecognition"] {
  const found = readTogether(env, "TEXT_RECOGNITION_URL", "TEXT_RECOGNITION_KEY");
  if (!found) return undefined;
  const { TEXT_RECOGNITION_URL: url, TEXT_RECOGNITION_KEY: key } = found;
  return { url: readWebAddress("TEXT_RECOGNITION_URL", url, "https://text.example.org/read"), key };
}

function readGoogle(env: Environment): GoogleSettings | undefined {
  const found = readTogether(env, "GOOGLE_CLIENT_ID", "GOOGLE_CLIENT_SECRET");
  if (!found) return undefined;
  // Tests have one that answers as Google does.
  const standIn = env.GOOGLE_STAND_IN;
  return {
    clientId: found.GOOGLE_CLIENT_ID,
    clientSecret: found.GOOGLE_CLIENT_SECRET,
    discovery: `${standIn || "https://accounts.google.com"}/.well-known/openid-configuration`,
    accounts: standIn || "https://accounts.google.com",
    tokens: standIn || "https://oauth2.googleapis.com",
    api: standIn || "https://www.googleapis.com",
  };
}

function readApple(env: Environment): AppleSettings | undefined {
  const found = readTogether(env, "APPLE_CLIENT_ID", "APPLE_TEAM_ID", "APPLE_KEY_ID", "APPLE_PRIVATE_KEY");
  if (!found) return undefined;
  return {
    clientId: found.APPLE_CLIENT_ID,
    teamId: found.APPLE_TEAM_ID,
    keyId: found.APPLE_KEY_ID,
    privateKey: readPrivateKey("APPLE_PRIVATE_KEY", found.APPLE_PRIVATE_KEY),
    discovery: `${env.APPLE_STAND_IN || "https://appleid.apple.com"}/.well-known/openid-configuration`,
  };
}
