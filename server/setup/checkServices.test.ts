import { mkdtempSync, rmSync, writeFileSync } from "node:fs";
import { type AddressInfo, createServer, type Server } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { SMTPServer } from "smtp-server";
import { afterAll, expect, test } from "vitest";
import { readSettings } from "../settings.ts";
import { expiredCertificate } from "../testing/expiredCertificate.ts";
import { startS3 } from "../testing/startS3.ts";
import { checkStorage, findTroubles } from "./checkServices.ts";

const PATIENCE_MS = 500;
const DATA = mkdtempSync(join(tmpdir(), "verolind-services-"));
const open: Server[] = [];
afterAll(() => {
  for (const server of open) server.close();
  rmSync(DATA, { recursive: true });
});

/** Gives "localhost" with a port. */
async function listen(server: Server): Promise<string> {
  open.push(server);
  await new Promise<void>((done) => server.listen(0, "localhost", done));
  return `localhost:${(server.address() as AddressInfo).port}`;
}

/** Answers whoever comes as PostgreSQL does when it refuses. */
const refuseAs = (code: string, message: string) =>
  listen(
    createServer((socket) => {
      const fields = Buffer.from(`SFATAL\0C${code}\0M${message}\0\0`);
      const head = Buffer.alloc(5, "E");
      head.writeInt32BE(fields.length + 4, 1);
      socket.once("data", () => socket.end(Buffer.concat([head, fields])));
    }),
  );

const silence = () => listen(createServer(() => {}));

test("a database that can't be used ends the start with the reason", async () => {
  const start = (host: string) =>
    checkStorage(readSettings({ DATA, DATABASE_URL: `postgres://ann:secret@${host}/books` }), PATIENCE_MS);
  const cases = {
    "localhost:1": "nobody answers at this host and port",
    "database.invalid": "no machine has this name",
    [await silence()]: "there is no answer",
    [await refuseAs("28P01", "password authentication failed")]: "the user or the password is refused",
    [await refuseAs("3D000", 'database "books" does not exist')]: 'database "books" does not exist',
  };
  for (const [host, reason] of Object.entries(cases))
    await expect(start(host)).rejects.toThrow(
      `DATABASE_URL: ${reason}. Write postgres://user:password@host:port/name`,
    );

  const file = join(DATA, "file");
  writeFileSync(file, "");
  await expect(checkStorage(readSettings({ DATA: file }))).rejects.toThrow(/^DATA: .*file can't be written/);
});

test("a mail server that can't be used is told of", async () => {
  const login = { onAuth: (_: unknown, __: unknown, done: (error: Error) => void) => done(new Error("no")) };
  const plain = new SMTPServer({ ...login, disabledCommands: ["STARTTLS"], allowInsecureAuth: true });
  const outdated = new SMTPServer({ ...expiredCertificate, secure: true });
  for (const server of [plain, outdated]) server.on("error", () => {});
  const [plainHost, outdatedHost] = [await listen(plain.server), await listen(outdated.server)];
  const cases = {
    "smtp://localhost:1": "nobody answers at this host and port",
    [`smtp://${await silence()}`]: "there is no answer",
    [`smtp://ann:secret@${plainHost}`]: "the user or the password is refused",
    [`smtps://${plainHost}`]: "it doesn't speak as securely as asked",
    [`smtps://${outdatedHost}`]: "certificate has expired",
  };
  for (const [url, reason] of Object.entries(cases)) {
    const troubles = await findTroubles(readSettings({ DATA, SMTP_URL: url }), PATIENCE_MS);
    expect(troubles).toEqual([expect.stringContaining(`SMTP_URL: No mail can be sent: ${reason}. Write`)]);
  }
});

test("a bucket that can't be used is told of, and one that can leaves nothing to tell", async () => {
  const { env, stop } = await startS3();
  const look = (change = {}) => findTroubles(readSettings({ DATA, ...env, ...change }), 5_000);
  expect(await look()).toEqual([]);
  const cases: [object, string][] = [
    [{ S3_URL: "http://localhost:2/books" }, "nobody answers"],
    [{ S3_URL: `${env.S3_URL}2` }, "there is no such bucket"],
    [{ S3_KEY_ID: "wrong" }, "the user or the password is refused"],
  ];
  for (const [change, reason] of cases)
    expect(await look(change)).toEqual([
      expect.stringContaining(`S3_URL: No reader's file can be stored: ${reason}`),
    ]);
  await stop();
});

test("a mistake in the settings for all apps is told of, with its file", async () => {
  const path = join(DATA, "settings.json");
  const look = (text: string) => {
    writeFileSync(path, text);
    return findTroubles(readSettings({ DATA }));
  };
  expect(await look('{\n  "app_link": "https://example.org",\n}')).toEqual([
    expect.stringContaining(`${path}: Line 3 can't be understood. Between two settings stands a comma`),
  ]);
  expect(await look('{ "min_app_version": 99999999 }')).toEqual([
    expect.stringContaining(`${path}: "min_app_version" can't be 99999999. Write`),
  ]);
  expect(await look('{ "min_app_version": 10000 }')).toEqual([]);
});

test("an address without https, and mails that go nowhere, are told of", async () => {
  const look = (ADDRESS: string) => findTroubles(readSettings({ DATA, ADDRESS }));
  expect(await look("http://192.168.0.5:8080")).toEqual([
    expect.stringContaining("Write https://192.168.0.5:8080"),
  ]);
  expect(await look("https://books.example.org")).toEqual([expect.stringContaining("SMTP_URL: Without it")]);
  expect(await look("http://localhost:9000")).toEqual([]);
});
