import { type ChildProcess, execFileSync, spawn } from "node:child_process";
import { once } from "node:events";
import { mkdtempSync, rmSync, statSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { text } from "node:stream/consumers";
import { afterAll, expect, test } from "vitest";
import { openTestCloud } from "../server/testing/openTestCloud";
import { findPort } from "./findPort";

const DATA = mkdtempSync(join(tmpdir(), "verolind-start-"));
afterAll(() => rmSync(DATA, { recursive: true }));

function start(settings: Record<string, string>): ChildProcess {
  const env = { PATH: process.env.PATH, DATA, ...settings };
  return spawn(process.execPath, ["--import", "tsx", "server/main.ts"], { env });
}

test("the server says where it is open, keeps its data to itself, and closes them when it is ended", async () => {
  const port = await findPort();
  // As older versions left it.
  writeFileSync(join(DATA, "cloud.db"), "", { mode: 0o644 });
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

test("an account is put back beside the running server, which can still reach all of its files", async () => {
  const cloud = await openTestCloud();
  const device = cloud.device();
  const send = async (method: string, path: string, body: object) => {
    const headers = { "Content-Type": "application/json" };
    const answer = await device(`/api/${path}`, { method, headers, body: JSON.stringify(body) });
    expect(answer.status).toBe(200);
  };
  await send("POST", "auth/sign-up/email", { email: "ann@example.org", password: "correct horse", name: "" });
  await send("PUT", "user", { name: "Ann", dbVersion: 1 });
  await send("PUT", "files/db/1", { books: ["Emma"] });
  await send("POST", "functions/backup_user_data", { reason: "before a mistake" });
  await send("PUT", "user", { name: "", dbVersion: 2 });

  const { data } = cloud.settings;
  // Copies of the data are saved without it.
  rmSync(join(data, "spare-room"), { force: true });
  const isRoot = process.getuid?.() === 0;
  if (isRoot) execFileSync("chown", ["-R", "nobody", data]);
  const restore = (...words: string[]) => {
    const command = ["--import", "tsx", "scripts/restoreAccount.ts", "ann@example.org", ...words];
    return execFileSync(process.execPath, command, {
      env: { PATH: process.env.PATH, DATA: data },
    }).toString();
  };
  expect(restore()).toContain("before a mistake");
  expect(restore("1")).toContain("Done.");
  expect(await (await device("/api/user")).json()).toMatchObject({ name: "Ann" });
  if (isRoot) expect(execFileSync("find", [data, "-user", "root"]).toString()).toBe("");
  await cloud.close();
});
