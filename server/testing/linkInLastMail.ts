import { readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";

/** The link in the latest mail of a server that has nobody to hand it to, as its reader would open it. */
export function linkInLastMail(data: string): string {
  const folder = join(data, "mails");
  const mail = readFileSync(join(folder, readdirSync(folder).sort().at(-1)!), "utf8");
  // Long lines are broken, and "=" is written as "=3D".
  return /http\S+/.exec(mail.replaceAll("=\r\n", "").replaceAll("=3D", "="))![0];
}
