import { accessSync, constants, existsSync, mkdirSync } from "node:fs";
import { join } from "node:path";
import { setTimeout } from "node:timers/promises";
import pg from "pg";
import { S3Files } from "../files/S3Files.ts";
import { connectMailServer } from "../mail/createMailer.ts";
import { readRemoteSettings } from "../remoteSettings.ts";
import type { ServerSettings } from "../settings.ts";
import { SetupError } from "./SetupError.ts";

const PATIENCE_MS = 15_000;

/** Nothing works without them, so the server doesn't start without them either. */
export async function checkStorage(
  { data, databaseUrl }: ServerSettings,
  patience = PATIENCE_MS,
): Promise<void> {
  checkFolder(data);
  if (databaseUrl) await checkDatabase(databaseUrl, patience);
}

function checkFolder(data: string): void {
  try {
    mkdirSync(data, { recursive: true });
    const paths = ["", "cloud.db", "files"].map((name) => join(data, name));
    for (const path of paths.filter(existsSync)) accessSync(path, constants.W_OK);
  } catch (error) {
    const { path, code } = error as NodeJS.ErrnoException;
    const cure = "Let it belong to the user who starts the server, or write another folder";
    throw new SetupError("DATA", `${path} can't be written to (${code}). ${cure}`);
  }
}

async function checkDatabase(url: string, patience: number): Promise<void> {
  const database = new pg.Client({ connectionString: url, connectionTimeoutMillis: patience });
  // A connection that breaks while it is closed is no matter.
  database.on("error", () => {});
  try {
    await database.connect();
    const right = "select has_schema_privilege(current_schema(), 'create') as is_ours, current_user as name";
    const [found] = (await database.query(right)).rows;
    if (!found.is_ours)
      throw new Error(`"${found.name}" may not make tables there, and has to own the database`);
  } catch (error) {
    throw new SetupError("DATABASE_URL", `${reasonOf(error)}. Write postgres://user:password@host:port/name`);
  } finally {
    await database.end().catch(() => {});
  }
}

/** Looks once at what the server can do without for a while. Gives a line for each thing that has to be put right. */
export async function findTroubles(settings: ServerSettings, patience = PATIENCE_MS): Promise<string[]> {
  const looks = [checkReach, checkRemoteSettings, checkBucket, checkMailServer];
  const results = await Promise.allSettled(looks.map((look) => look(settings, patience)));
  return results.flatMap((result) => (result.status === "rejected" ? [result.reason.message] : []));
}

/** Whether readers open the app on this very machine alone. */
export const isOpenHereOnly = ({ address }: ServerSettings) =>
  ["localhost", "127.0.0.1", "[::1]"].includes(new URL(address).hostname);

async function checkReach(settings: ServerSettings): Promise<void> {
  if (isOpenHereOnly(settings)) return;
  const { address, smtpUrl, data } = settings;
  const { protocol, host } = new URL(address);
  if (protocol === "http:")
    throw new SetupError("ADDRESS", `Browsers keep no books for a page without https. Write https://${host}`);
  if (!smtpUrl)
    throw new SetupError("SMTP_URL", `Without it, mails to readers end as files in ${join(data, "mails")}`);
}

async function checkRemoteSettings({ data }: ServerSettings): Promise<void> {
  await readRemoteSettings(data);
}

async function checkBucket({ s3 }: ServerSettings, patience: number): Promise<void> {
  if (!s3) return;
  const files = new S3Files(s3);
  const look = async () => {
    await files.put("look", new Blob(["?"]).stream(), 1);
    await files.delete("look");
  };
  try {
    await inTime(look(), patience);
  } catch (error) {
    const settings = "S3_URL, S3_KEY_ID, S3_SECRET and S3_REGION have to be as the store tells them";
    throw new SetupError("S3_URL", `No reader's file can be stored: ${reasonOf(error)}. ${settings}`);
  }
}

async function checkMailServer({ smtpUrl }: ServerSettings, patience: number): Promise<void> {
  if (!smtpUrl) return;
  const post = connectMailServer(smtpUrl);
  try {
    await inTime(post.verify(), patience);
  } catch (error) {
    const form = "Write smtps://user:password@host, or smtp://user:password@host:587";
    throw new SetupError("SMTP_URL", `No mail can be sent: ${reasonOf(error)}. ${form}`);
  } finally {
    post.close();
  }
}

const inTime = <T>(work: Promise<T>, patience: number) =>
  Promise.race([
    work,
    setTimeout(patience, undefined, { ref: false }).then(() => {
      throw new Error("timeout");
    }),
  ]);

const reasons: [RegExp, string][] = [
  [/ECONNREFUSED/, "nobody answers at this host and port"],
  [/ENOTFOUND|EAI_AGAIN/, "no machine has this name"],
  [/ETIMEDOUT|timeout/i, "there is no answer"],
  [/EAUTH|28P01|28000|InvalidAccessKeyId|SignatureDoesNotMatch/, "the user or the password is refused"],
  [/WRONG_VERSION|wrong version number/, "it doesn't speak as securely as asked"],
  [/NoSuchBucket/, "there is no such bucket"],
];

/** Programs and libraries tell the cause in different places. */
function reasonOf(error: unknown): string {
  const { code, message, cause } = error as NodeJS.ErrnoException;
  const { code: deeperCode, message: deeperMessage } = (cause ?? {}) as NodeJS.ErrnoException;
  const whole = [code, message, deeperCode, deeperMessage].join(" ");
  const known = reasons.find(([sign]) => sign.test(whole));
  return known?.[1] ?? (deeperMessage ?? message).split("\n")[0]!;
}
