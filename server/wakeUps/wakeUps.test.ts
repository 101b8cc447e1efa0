import { afterEach, expect, test, vi } from "vitest";
import { openTestCloud } from "../testing/openTestCloud";

const ADDRESS = "https://updates.push.services.mozilla.com/wpush/v2/abc";
let cloud: Awaited<ReturnType<typeof openTestCloud>>;
afterEach(() => cloud.close());

async function open(answer = 201) {
  const asked: { address: string; headers: Headers }[] = [];
  const ask: typeof fetch = async (address, init) => {
    asked.push({ address: String(address), headers: new Headers(init?.headers) });
    return new Response(null, { status: answer });
  };
  cloud = await openTestCloud({}, ask);
  const device = cloud.device();
  const plan = async (endpoint: unknown, waits: unknown) =>
    (await device("/api/wake-ups", { method: "PUT", body: JSON.stringify({ endpoint, waits }) })).status;
  return { asked, plan };
}

test("an app is woken shortly after its time, once, and at the times that it named last", async () => {
  const { asked, plan } = await open();
  expect(await plan(ADDRESS, [100_000])).toBe(200);
  expect(await plan(ADDRESS, [-5, 0, 200_000])).toBe(200);
  expect(asked).toEqual([]);
  await vi.waitFor(() => expect(asked).toHaveLength(1), 10_000);
  expect(asked[0]!.address).toBe(ADDRESS);
  expect(asked[0]!.headers.get("Authorization")).toMatch(/^vapid t=.+, ?k=.+/);

  expect(await plan(ADDRESS, [])).toBe(200);
  await new Promise((done) => setTimeout(done, 2500));
  expect(asked).toHaveLength(1);
});

test("only the browsers' own push services are asked, and not without end", async () => {
  const { plan } = await open();
  const refused: [unknown, unknown][] = [
    ["http://updates.push.services.mozilla.com/x", [1]],
    ["https://localhost/x", [1]],
    ["https://fcm.googleapis.com.example.org/x", [1]],
    ["https://fcm.googleapis.com:8443/x", [1]],
    ["https://user@example.org/fcm.googleapis.com", [1]],
    [ADDRESS, [Number.MAX_SAFE_INTEGER]],
    [ADDRESS, Array(61).fill(1)],
    [ADDRESS, ["1"]],
    [null, []],
  ];
  for (const [endpoint, waits] of refused)
    expect([endpoint, await plan(endpoint, waits)]).toEqual([endpoint, 400]);
});
