import { mkdtempSync, readdirSync, rmSync } from "node:fs";
import type { AddressInfo } from "node:net";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { text } from "node:stream/consumers";
import { SMTPServer } from "smtp-server";
import { afterAll, expect, test, vi } from "vitest";
import { readSettings } from "../settings.ts";
import { linkInLastMail } from "../testing/linkInLastMail.ts";
import { createMailer } from "./createMailer.ts";

const mails: { to: string; content: string }[] = [];
const post = new SMTPServer({
  disabledCommands: ["AUTH", "STARTTLS"],
  async onData(stream, { envelope }, done) {
    mails.push({ to: envelope.rcptTo[0]!.address, content: await text(stream) });
    done();
  },
});
afterAll(() => post.close());

test("mails go to the mail server that was named, from the address that was named", async () => {
  await new Promise<void>((done) => post.listen(0, "127.0.0.1", done));
  const { port } = post.server.address() as AddressInfo;
  const env = { SMTP_URL: `smtp://127.0.0.1:${port}`, MAIL_FROM: "Verolind <books@example.org>" };
  const send = createMailer(readSettings(env));
  await send({ to: "ann@example.org", subject: "A new password", text: "Grüße", link: "" });
  expect(mails).toEqual([
    { to: "ann@example.org", content: expect.stringContaining("From: Verolind <books@example.org>") },
  ]);

  post.close();
  await expect(send({ to: "ann@example.org", subject: "", text: "", link: "" })).rejects.toThrow();
});

test("without a mail server each mail is a file of its own, the latest the last", async () => {
  const data = mkdtempSync(join(tmpdir(), "verolind-mails-"));
  vi.spyOn(console, "log").mockImplementation(() => {});
  const send = createMailer(readSettings({ DATA: data }));
  const links = Array.from({ length: 20 }, (_, time) => `http://localhost/${time}`);
  await Promise.all(links.map((link) => send({ to: "ann@example.org", subject: "", text: link, link })));
  expect(readdirSync(join(data, "mails"))).toHaveLength(20);
  expect(linkInLastMail(data)).toBe(links.at(-1));
  rmSync(data, { recursive: true });
});
