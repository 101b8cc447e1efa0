import { createHmac } from "node:crypto";
import { Hono } from "hono";
import type { ServerSettings } from "./settings.ts";

const ISSUER = "Halvenco";
const DAY_SECONDS = 86_400;

/** Lets an app ask the service that reads photographed pages. Its key never leaves the server. */
export function textToken({ textRecognition }: Pick<ServerSettings, "textRecognition">): Hono {
  return new Hono().post("/", async (c) => {
    if (!textRecognition) return c.json({ error: "not-offered" }, 404);
    const { secretKey } = await c.req.json().catch(() => ({}));
    // Only our own pages: the service costs whoever runs this server.
    const isOurs = ["same-origin", undefined].includes(c.req.header("Sec-Fetch-Site"));
    if (!isOurs || !/^[\da-f]{64}$/.test(String(secretKey))) return c.json({ error: "invalid" }, 400);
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
