import { createPrivateKey, createPublicKey, generateKeyPairSync, sign } from "node:crypto";
import { existsSync, mkdirSync, readFileSync, writeFileSync } from "node:fs";
import { homedir } from "node:os";
import { basename, dirname, join } from "node:path";
import { loadSettings } from "../server/setup/loadSettings.ts";
import { scriptVersion } from "../src/search/stores/scriptVersion.ts";

/**
 * Signs newer parser scripts for the apps that are out already: `npm run parsers -- script.js ...`. Run it on a computer
 * of your own, and copy the signed ones to the server. The key is made with the first use; the app is built with its
 * public half in VITE_PARSER_SCRIPT_KEY, so that who breaks into the server can't change what the app runs.
 */
const { data } = await loadSettings();
const folder = join(data, "js_parsers");
const keyFile = process.env.PARSER_KEY || join(homedir(), ".verolind", "parser-key.pem");
const keyOnServer = join(data, "parser-key.pem");
if (existsSync(keyOnServer))
  throw new Error(`Nobody may find the key beside the data: move ${keyOnServer} to ${keyFile}`);

mkdirSync(folder, { recursive: true });
mkdirSync(dirname(keyFile), { recursive: true, mode: 0o700 });
if (!existsSync(keyFile)) {
  const { privateKey } = generateKeyPairSync("ec", { namedCurve: "P-256" });
  writeFileSync(keyFile, privateKey.export({ type: "pkcs8", format: "pem" }), { mode: 0o600 });
}
const key = createPrivateKey(readFileSync(keyFile));
for (const file of process.argv.slice(2)) {
  const name = basename(file, ".js");
  const script = readFileSync(file, "utf8");
  const signed = join(folder, `${name}.js`);
  const last = existsSync(signed) ? scriptVersion(readFileSync(signed, "utf8")) : 0;
  if (scriptVersion(script) <= last)
    throw new Error(
      `${file}: apps take it only if it begins with "// Version ${last + 1}", or a higher number`,
    );
  const signature = sign("sha256", Buffer.from(`${name}\n${script}`), { key, dsaEncoding: "ieee-p1363" });
  writeFileSync(`${signed}.sig`, signature.toString("base64"));
  writeFileSync(signed, script);
  console.log(`${name} is in ${folder}`);
}
const publicKey = createPublicKey(key).export({ type: "spki", format: "der" }).toString("base64");
console.log(`The public key, which the app has to be built with:\nVITE_PARSER_SCRIPT_KEY=${publicKey}`);
