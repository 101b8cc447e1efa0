import { createHmac } from "node:crypto";
import { Hono } from "hono";
import { onlyTheApp } from "./guards/onlyTheApp.ts";
import { readMap } from "./readBody.ts";
import type { ServerSettings } from "./settings.ts";

/** By this name the service takes tokens, whoever runs this server. */
const ISSUER = "Halvenco";
const DAY_SECONDS = 86_400;
/** Each is good for a day. */
const MOST_A_MINUTE = 30;

/**
 * Lets an app ask the service that reads photographed pages, which costs whoever runs this server. Its key never leaves the
 * server.
 */
export function textToken({ textRecognition, ...settings }: ServerSettings): Hono {
  if (!textRecognition) return new Hono().post("/", (c) => c.json({ error: "not-offered" }, 404));
  return new Hono().post("/", onlyTheApp(MOST_A_MINUTE, settings), async (c) => {
    const secretKey = String((await readMap(c)).secretKey);
    if (!/^[\da-f]{64}$/.test(secretKey)) return c.json({ error: "invalid" }, 400);
    return c.json({
      address: textRecognition.url,
      token: signToken(secretKey, textRecognition.key),
    });
  });
}

export function signToken(secretKey: string, signingKey: string, now = Date.now()): string {
  const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString("base64url");
  const iat = Math.floor(now / 1000);
  const claims = { iss: ISSUER, exp: iat + DAY_SECONDS, iat, pld: { secret_key: secretKey } };
  const content = `${encode({ alg: "HS256", typ: "JWT" })}.${encode(claims)}`;
  return `${content}.${createHmac("sha256", signingKey).update(content).digest("base64url")}`;
}
