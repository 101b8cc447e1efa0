import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { authErrorMessage } from "../../src/account/authErrorMessage.ts";
import { AccountCloud } from "../../src/cloud/AccountCloud.ts";
import { CloudConnection } from "../../src/cloud/CloudConnection.ts";
import { CloudFunctions } from "../../src/cloud/CloudFunctions.ts";
import { FileCloud } from "../../src/cloud/FileCloud.ts";
import { UserCloud } from "../../src/cloud/UserCloud.ts";
import { errorCodeOf } from "../../src/state/AuthService.ts";
import { linkInLastMail } from "../testing/linkInLastMail.ts";
import { openTestCloud, testDevice } from "../testing/openTestCloud.ts";
import { forgetErasedReaders } from "./eraseReader.ts";

const PASSWORD = "correct horse 1";
let cloud: Awaited<ReturnType<typeof openTestCloud>>;

beforeAll(async () => {
  vi.spyOn(console, "log").mockImplementation(() => {});
  cloud = await openTestCloud();
});
afterAll(() => cloud?.close());

function openDevice() {
  const send = cloud.device();
  const connection = new CloudConnection(send);
  return {
    send,
    accounts: new AccountCloud(connection),
    user: new UserCloud(connection),
    files: new FileCloud(connection),
    functions: new CloudFunctions(connection),
  };
}

const linkInMail = () => linkInLastMail(cloud.settings.data);

const form = (fields: Record<string, string>) => ({ method: "POST", body: new URLSearchParams(fields) });

test("a mail confirms the address, and another leads to a new password, in a browser that nobody signed in to", async () => {
  const [phone, mailReader] = [openDevice(), openDevice()];
  const email = "ann@example.org";
  expect(await phone.accounts.signUp(email, PASSWORD)).toMatchObject({ email, emailVerified: false });
  await phone.accounts.sendVerificationEmail(email, "en");
  expect(await (await mailReader.send(linkInMail())).text()).toContain("Your address is confirmed");
  expect(await phone.accounts.current()).toMatchObject({ emailVerified: true });
  expect(await phone.accounts.providers()).toEqual(["password"]);

  await mailReader.accounts.sendPasswordReset(email, "en");
  const link = linkInMail();
  const token = new URL(link).searchParams.get("token")!;
  expect(await (await mailReader.send(link)).text()).toContain(`value="${token}"`);
  const save = async (password: string, repeated = password) =>
    (await mailReader.send(link, form({ token, password, repeated }))).text();
  expect(await save("too weak")).toContain("at least 8 characters");
  expect(await save("better horse 2!", "better horse 3!")).toContain("don’t match");
  expect(await save("better horse 2!")).toContain("Your new password is saved");
  expect(await save("worse horse 3!")).toContain("no longer works");
  expect(await (await mailReader.send(link)).text()).toContain("no longer works");

  // Whoever was in by the old one is out.
  expect(await phone.accounts.current()).toBeNull();
  await expect(phone.accounts.signIn(email, PASSWORD)).rejects.toMatchObject({
    code: "INVALID_EMAIL_OR_PASSWORD",
  });
  expect(await phone.accounts.signIn(email, "better horse 2!")).toMatchObject({ email });
});

test("whoever opens a server by an address that it doesn't know is told so", async () => {
  const error = vi.spyOn(console, "error").mockImplementation(() => {});
  const connection = new CloudConnection(testDevice(cloud.routes.request, "https://books.example.org"));
  const signIn = new AccountCloud(connection).signIn("ann@example.org", PASSWORD);
  const code = await signIn.then(() => "", errorCodeOf);
  expect(authErrorMessage(code)).toBe("account.foreignAddress");
  error.mockRestore();
});

test("an erased account leaves nothing but the word to its other devices, and then not even that", async () => {
  const [phone, tablet] = [openDevice(), openDevice()];
  const email = "eve@example.org";
  const { id } = await phone.accounts.signUp(email, PASSWORD);
  await tablet.accounts.signIn(email, PASSWORD);
  await phone.user.write({ name: "Eve" }, "phone");
  await phone.files.put("profile_image.jpg", new Blob(["picture"]));
  await phone.functions.backupUserData("phone", "test");

  expect(await phone.functions.deleteUser("phone")).toBe(true);
  expect(await tablet.user.read()).toEqual({ uid: id, active: false });
  await expect(tablet.files.get("profile_image.jpg")).rejects.toMatchObject({ code: "account-deleted" });
  await expect(tablet.accounts.signIn(email, PASSWORD)).rejects.toMatchObject({ status: 401 });
  for (const folder of ["users", "backups"]) expect(await cloud.files.listAll(`${folder}/${id}`)).toEqual([]);
  // The address is free again.
  expect((await openDevice().accounts.signUp(email, PASSWORD)).id).not.toBe(id);

  const rest = () => cloud.db.selectFrom("cloud_user").where("uid", "=", id).selectAll().execute();
  const { internalAdapter } = await cloud.accounts.$context;
  expect((await internalAdapter.listSessions(id)).map(({ ipAddress }) => ipAddress)).toEqual(["", ""]);
  await phone.accounts.signOut();
  await forgetErasedReaders(cloud);
  expect(await rest()).toHaveLength(1);
  await tablet.accounts.signOut();
  await forgetErasedReaders(cloud);
  expect(await rest()).toHaveLength(0);
  expect(await internalAdapter.findUserById(id)).toBeNull();
  expect(await internalAdapter.listSessions(id)).toHaveLength(0);
});

test("a session that an older version began goes on under its cookie's new name, which no neighbour can set", async () => {
  const secure = await openTestCloud({ ADDRESS: "https://books.example.org" });
  const signedUp = await secure.device()("/api/auth/sign-up/email", {
    method: "POST",
    headers: { "Content-Type": "application/json" },
    body: JSON.stringify({ email: "ann@example.org", password: PASSWORD, name: "" }),
  });
  const [, token] = /^__Host-verolind.session_token=([^;]+)/.exec(signedUp.headers.getSetCookie()[0]!)!;
  const ask = (name: string) =>
    secure.routes.request("/api/changes/count", { headers: { Cookie: `${name}=${token}` } });
  const formerName = "__Secure-better-auth.session_token";
  expect((await ask(formerName)).status).toBe(401);

  await secure.db
    .updateTable("session")
    .set({ createdAt: new Date(0).toISOString() })
    .execute();
  const answer = await ask(formerName);
  expect(answer.status).toBe(200);
  const [renamed, removed] = answer.headers.getSetCookie();
  expect(renamed).toMatch(/^__Host-verolind.session_token=.*Max-Age=34560000.*HttpOnly; Secure/);
  expect(renamed).toContain(token);
  expect(removed).toMatch(/^__Secure-better-auth.session_token=; Max-Age=0/);
  expect((await ask("__Host-verolind.session_token")).status).toBe(200);
  await secure.close();
});
