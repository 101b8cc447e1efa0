import { type ChildProcess, spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync, statSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { text } from "node:stream/consumers";
import { afterAll, expect, test } from "vitest";
import { findPort } from "./findPort";

const DATA = mkdtempSync(join(tmpdir(), "verolind-start-"));
afterAll(() => rmSync(DATA, { recursive: true }));

function start(settings: Record<string, string>): ChildProcess {
  const env = { PATH: process.env.PATH, DATA, ...settings };
  return spawn(process.execPath, ["--import", "tsx", "server/main.ts"], { env });
}

test("the server says where it is open, keeps its data to itself, and closes them when it is ended", async () => {
  const port = await findPort();
  const server = start({ PORT: String(port), ADDRESS: "https://books.example.org" });
  let said = "";
  server.stdout!.on("data", (part) => {
    said += part;
  });
  await expect.poll(() => said, { timeout: 30_000 }).toContain("open at https://books.example.org\n");
  expect((await fetch(`http://localhost:${port}`)).status).toBe(200);

  const fileOf = (name: string) => statSync(join(DATA, name));
  expect(fileOf("cloud.db").mode & 0o777).toBe(0o600);
  server.kill();
  await once(server, "exit");
  expect(fileOf("cloud.db-wal").size).toBe(0);
});

test("a wrong setting ends it with one line", async () => {
  const server = start({ ADDRESS: "books.example.org" });
  const [words, [code]] = await Promise.all([text(server.stderr!), once(server, "exit")]);
  expect([words, code]).toEqual([
    'ADDRESS: "books.example.org" is no address. Write https://books.example.org\n',
    1,
  ]);
});
