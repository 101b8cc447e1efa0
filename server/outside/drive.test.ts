import { afterAll, beforeAll, expect, test, vi } from "vitest";
import { startFakeGoogle } from "../../test/fakeGoogle.ts";
import { connectDrive } from "./drive.ts";

let google: Awaited<ReturnType<typeof startFakeGoogle>>;
beforeAll(async () => {
  google = await startFakeGoogle();
  vi.spyOn(console, "error").mockImplementation(() => {});
});
afterAll(() => google.stop());

const server = (address = google.url) => {
  const places = { accounts: address, tokens: address, api: address, discovery: address };
  return connectDrive({
    google: { clientId: "id", clientSecret: "secret", ...places },
    address: "https://books.example.org",
  });
};
const cookieOf = (answer: Response, name: string) =>
  answer.headers.getSetCookie().find((cookie) => cookie.startsWith(`__Host-${name}=`)) ?? "";
const withCookie = (Cookie: string) => ({ headers: { Cookie } });

test("a reader connects his drive, and only he who began can end it", async () => {
  const drive = server();
  const start = await drive.request("/start");
  const asked = new URL(start.headers.get("Location")!);
  expect(asked.searchParams.get("redirect_uri")).toBe("https://books.example.org/api/drive/done");
  const state = asked.searchParams.get("state")!;
  const own = withCookie(`__Host-drive_state=${state}`);

  const foreign = await drive.request(
    `/done?code=code&state=${state}`,
    withCookie("__Host-drive_state=other"),
  );
  expect(foreign.headers.get("Location")).toBe("/window-done.html#refused");
  expect(cookieOf(foreign, "drive")).toBe("");

  const done = await drive.request(`/done?code=code&state=${state}`, own);
  expect(done.headers.get("Location")).toBe("/window-done.html#done");
  expect(cookieOf(done, "drive")).toMatch(/HttpOnly; Secure; SameSite=Strict/);

  const token = await drive.request("/token", { method: "POST", ...withCookie("__Host-drive=lasting") });
  expect(await token.json()).toMatchObject({ account: { email: "reader@example.org" }, seconds: 3600 });

  const neighbour = { Cookie: "__Host-drive=lasting", Origin: "https://blog.example.org" };
  expect((await drive.request("/leave?revoke", { method: "POST", headers: neighbour })).status).toBe(403);
});

test("access that was taken back ends the connection, a Google that is out of reach does not", async () => {
  const ask = (drive: ReturnType<typeof server>, cookie: string) =>
    drive.request("/token", { method: "POST", ...withCookie(cookie) });
  expect((await ask(server(), "")).status).toBe(401);
  const ended = await ask(server(), "__Host-drive=taken-back");
  expect([ended.status, cookieOf(ended, "drive")]).toEqual([401, expect.stringContaining("Max-Age=0")]);
  const unreachable = await ask(server("http://localhost:1"), "__Host-drive=lasting");
  expect([unreachable.status, cookieOf(unreachable, "drive")]).toEqual([502, ""]);
  const withoutKeys = connectDrive({ address: "https://books.example.org" });
  expect((await ask(withoutKeys, "")).status).toBe(404);
});
