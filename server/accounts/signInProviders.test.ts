import { generateKeyPairSync, verify } from "node:crypto";
import { expect, test } from "vitest";
import { readSettings } from "../settings.ts";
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
