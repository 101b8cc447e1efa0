import { generateKeyPairSync, verify } from "node:crypto";
import { createServer } from "node:http";
import type { AddressInfo } from "node:net";
import { expect, test, vi } from "vitest";
import { readSettings } from "../settings.ts";
import { openTestCloud } from "../testing/openTestCloud.ts";
import { signInProviders } from "./signInProviders.ts";

const encode = (part: object) => Buffer.from(JSON.stringify(part)).toString("base64url");
const decode = (part: string) => JSON.parse(Buffer.from(part, "base64url").toString());

test("Apple gets a secret that was signed with its key, and tells the reader's name once", async () => {
  const { privateKey, publicKey } = generateKeyPairSync("ec", { namedCurve: "P-256" });
  const key = privateKey.export({ type: "pkcs8", format: "pem" }).toString();
  const [apple] = signInProviders(
    readSettings({
      APPLE_CLIENT_ID: "org.example.books",
      APPLE_TEAM_ID: "TEAM",
      APPLE_KEY_ID: "KEY",
      APPLE_PRIVATE_KEY: key.replaceAll("\n", "\\n"),
    }),
  );
  const [header, claims, signature] = apple!.clientSecret!.split(".") as [string, string, string];
  const isSigned = verify(
    "sha256",
    Buffer.from(`${header}.${claims}`),
    { key: publicKey, dsaEncoding: "ieee-p1363" },
    Buffer.from(signature, "base64url"),
  );
  expect(isSigned).toBe(true);
  expect([decode(header), decode(claims)]).toMatchObject([
    { alg: "ES256", kid: "KEY" },
    { iss: "TEAM", sub: "org.example.books" },
  ]);

  const idToken = `.${encode({ sub: "1", email: "ann@example.org", email_verified: "true" })}.`;
  const user = { name: { firstName: "Ann", lastName: "Lee" } };
  expect(await apple!.getUserInfo!({ idToken, user } as never)).toMatchObject({
    sub: "1",
    email: "ann@example.org",
    emailVerified: true,
    name: "Ann Lee",
  });
});

test("a provider that is silent when the server starts keeps nobody waiting, and is asked again", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  let isSilent = true;
  const provider = createServer((_, answer) => {
    const places = { issuer: url, authorization_endpoint: `${url}/ask`, token_endpoint: `${url}/token` };
    if (!isSilent) answer.setHeader("Content-Type", "application/json").end(JSON.stringify(places));
  });
  await new Promise<void>((listening) => provider.listen(0, "127.0.0.1", listening));
  const url = `http://127.0.0.1:${(provider.address() as AddressInfo).port}`;
  const google = { GOOGLE_CLIENT_ID: "id", GOOGLE_CLIENT_SECRET: "secret", GOOGLE_STAND_IN: url };
  const cloud = await openTestCloud(google);
  const send = cloud.device();
  expect((await send("/api/auth/get-session", { signal: AbortSignal.timeout(10_000) })).status).toBe(200);
  isSilent = false;
  expect((await send("/api/account/sign-in/google")).headers.get("Location")).toContain(`${url}/ask`);
  await cloud.close();
  provider.closeAllConnections();
  provider.close();
});
