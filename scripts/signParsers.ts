import { createPrivateKey, createPublicKey, generateKeyPairSync, sign } from "node:crypto";
import { existsSync, mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { basename, join } from "node:path";
import { readSettings } from "../server/settings.ts";

/**
 * Hands newer parser scripts to the apps that are out already: `npm run parsers -- script.js ...`. The key for it is made
 * with the first use; keep it safe, and build the app with its public half in VITE_PARSER_SCRIPT_KEY.
 */
const { data } = readSettings();
const folder = join(data, "js_parsers");
const keyFile = process.env.PARSER_KEY || join(data, "parser-key.pem");

mkdirSync(folder, { recursive: true });
if (!existsSync(keyFile)) {
  const { privateKey } = generateKeyPairSync("ec", { namedCurve: "P-256" });
  writeFileSync(keyFile, privateKey.export({ type: "pkcs8", format: "pem" }), { mode: 0o600 });
}
const key = createPrivateKey(readFileSync(keyFile));
for (const file of process.argv.slice(2)) {
  const name = basename(file, ".js");
  const script = readFileSync(file, "utf8");
  const signature = sign("sha256", Buffer.from(`${name}\n${script}`), { key, dsaEncoding: "ieee-p1363" });
  writeFileSync(join(folder, `${name}.js.sig`), signature.toString("base64"));
  writeFileSync(join(folder, `${name}.js`), script);
  console.log(`${name} is in ${folder}`);
}
const publicKey = createPublicKey(key).export({ type: "spki", format: "der" }).toString("base64");
console.log(`The public key, which the app has to be built with:\nVITE_PARSER_SCRIPT_KEY=${publicKey}`);
