import { expect, test } from "vitest";
import { readSettings } from "./settings.ts";

const login =
  "This is not understood. Write postgres://user:password@host/name, and in the password %2F for a /";
const s3 = { S3_KEY_ID: "id", S3_SECRET: "secret" };

test.each<[Record<string, string>, string]>([
  [{ PORT: "9000x" }, 'PORT: "9000x" is no port. Write a number from 1 to 65535, such as 8080'],
  [{ PORT: "80000" }, 'PORT: "80000" is no port'],
  [
    { ADDRESS: "books.example.org" },
    'ADDRESS: "books.example.org" is no address. Write https://books.example.org',
  ],
  [{ ADDRESS: "htps://books.example.org:8443/" }, "Write https://books.example.org:8443"],
  [{ ADDRESS: "my server" }, "Write https://books.example.org"],
  [
    { ADDRESS: "https://example.org/books" },
    'ADDRESS: "https://example.org/books" says too much: the app has a name of its own. Write https://example.org',
  ],
  [{ TRUST_PROXY: "1" }, "ADDRESS: Behind a proxy it has to be set"],
  [{ TRUST_PROXY: "nginx" }, 'TRUST_PROXY: "nginx" is neither yes nor no. Write 1 or 0'],
  [{ LIMIT_PICTURE_MB: "20MB" }, 'LIMIT_PICTURE_MB: "20MB" is no number of megabytes. Write 20'],
  [{ LIMIT_ACCOUNT_MB: "0" }, 'LIMIT_ACCOUNT_MB: "0" is no number of megabytes. Write 5120'],
  [{ DATABASE_CONNECTIONS: "1" }, 'DATABASE_CONNECTIONS: "1" is no number from 2 up. Write 10'],
  [{ DATABASE_URL: "db.example.org/verolind" }, `DATABASE_URL: ${login}`],
  [{ DATABASE_URL: "postgres://ann:12#34@db/verolind" }, login],
  [{ DATABASE_URL: "postgres://ann:100%safe@db/verolind" }, login],
  [{ SMTP_URL: "smtp.example.org:587" }, "SMTP_URL: This is not understood. Write smtps://user"],
  [{ MAIL_FROM: "Verolind" }, 'MAIL_FROM: "Verolind" isn\'t one address. Write Verolind <books@example.org>'],
  [{ MAIL_FROM: "ann@example.org, ben@example.org" }, "isn't one address"],
  [{ MAIL_FROM: "Verolind: Books <books@example.org>" }, "isn't one address"],
  [{ S3_URL: "https://s3.example.org/", ...s3 }, 'S3_URL: "https://s3.example.org" names no bucket. Write'],
  [{ S3_URL: "https://s3.example.org/books" }, "S3_KEY_ID: It is missing, and S3_URL needs it"],
  [{ GOOGLE_CLIENT_ID: "id" }, "GOOGLE_CLIENT_SECRET: It is missing, and GOOGLE_CLIENT_ID needs it"],
  [
    { APPLE_CLIENT_ID: "id", APPLE_TEAM_ID: "team", APPLE_KEY_ID: "key", APPLE_PRIVATE_KEY: "AuthKey.p8" },
    "APPLE_PRIVATE_KEY: This is no key",
  ],
])("%o ends the start with a line that says what to write", (env, line) => {
  const read = () => readSettings(env);
  expect(read).toThrow(line);
  expect(read).not.toThrow(/\n|12#34|safe/);
});

test("what is understood is taken as it is meant", () => {
  const env = { ADDRESS: "https://Books.example.org:443/", PORT: "127.0.0.1:9000", LIMIT_CHANGE_MB: "0.5" };
  expect(readSettings({ ...env, TRUST_PROXY: "0", DATABASE_URL: "" })).toMatchObject({
    address: "https://books.example.org",
    host: "127.0.0.1",
    port: 9000,
    trustProxy: false,
    databaseUrl: undefined,
    limits: { change: 512 * 1024, picture: 15 * 1024 * 1024 },
  });
  const socket = "postgres://postgres@%2Frun%2Fpostgresql/verolind";
  expect(readSettings({ DATABASE_URL: socket }).databaseUrl).toBe(socket);
  for (const sender of ["books@example.org", "Bücher, Ann & Ben <a@example.org>"])
    expect(readSettings({ MAIL_FROM: sender }).mailFrom).toBe(sender);
});
