import type { AddressInfo } from "node:net";
import { text } from "node:stream/consumers";
import { SMTPServer } from "smtp-server";
import { afterAll, expect, test } from "vitest";
import { readSettings } from "../settings.ts";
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
