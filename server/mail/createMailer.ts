import { mkdirSync, writeFileSync } from "node:fs";
import { join } from "node:path";
import { createTransport } from "nodemailer";
import type { ServerSettings } from "../settings.ts";

export interface Mail {
  to: string;
  subject: string;
  text: string;
  /** The address that the text leads to. */
  link: string;
}

export type SendMail = (mail: Mail) => Promise<void>;

/** One that doesn't answer must not keep a reader waiting for minutes. */
export const connectMailServer = (url: string) => createTransport({ url, connectionTimeout: 15_000 });

/** Without a mail server, each mail becomes a file, and whoever runs the server finds its link in his window. */
export function createMailer({ smtpUrl, mailFrom: from, data }: ServerSettings): SendMail {
  if (smtpUrl) {
    const post = connectMailServer(smtpUrl);
    return async ({ link: _, ...mail }) => void (await post.sendMail({ from, ...mail }));
  }
  const folder = join(data, "mails");
  let lastTime = 0;
  const writer = createTransport({ streamTransport: true, buffer: true });
  return async ({ link, ...mail }) => {
    const { message } = await writer.sendMail({ from, ...mail });
    mkdirSync(folder, { recursive: true });
    lastTime = Math.max(Date.now(), lastTime + 1);
    const path = join(folder, `${lastTime}.eml`);
    writeFileSync(path, message as Buffer);
    console.log(`A mail to ${mail.to} lies in ${path}. Its link: ${link}`);
  };
}
