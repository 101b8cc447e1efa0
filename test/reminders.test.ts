import { afterAll, beforeAll, expect, test } from "vitest";
import { openTestCloud } from "../server/testing/openTestCloud";
import { startApp } from "./app";
import { openBrowser } from "./browser";
import { followNotifications } from "./followNotifications";
import { passGuide } from "./passGuide";

const ADDRESS = "https://fcm.googleapis.com/fcm/send/made-up";
let wake: () => Promise<void>;
/** Stands for the push service of the browser's maker. */
const cloud = await openTestCloud({}, async () => {
  await wake();
  return new Response(null, { status: 201 });
});
const app = await startApp({ api: cloud.routes });
const browser = await openBrowser();

beforeAll(() => browser.grantPermissions(["notifications"], { origin: app.url }));
afterAll(async () => {
  await browser.close();
  await app.stop();
  await cloud.close();
});

test("the server knows when the app has to be woken, and a reminder rings with the app closed", async () => {
  const notices = await followNotifications(browser);
  const page = await browser.newPage();
  await page.addInitScript((endpoint) => {
    PushManager.prototype.subscribe = async () => ({ endpoint }) as PushSubscription;
  }, ADDRESS);
  const told = page.waitForRequest(
    (request) => request.method() === "PUT" && request.url().endsWith("/wake-ups"),
  );
  await page.goto(app.url);
  await passGuide(page);
  const { endpoint, waits } = (await told).postDataJSON();
  expect(endpoint).toBe(ADDRESS);
  expect(waits.length).toBeGreaterThan(18);

  const isAwake = () =>
    page.evaluate(async () => (await navigator.serviceWorker.ready).active?.state === "activated");
  await expect.poll(isAwake).toBe(true);

  const other = browser.pages()[0]!;
  const worker = await other.context().newCDPSession(other);
  const registrationId = new Promise<string>((resolve) => {
    worker.on("ServiceWorker.workerRegistrationUpdated", ({ registrations }) => {
      const ours = registrations.find(({ scopeURL }) => scopeURL.startsWith(app.url));
      if (ours) resolve(ours.registrationId);
    });
  });
  await worker.send("ServiceWorker.enable");
  const rung = new Promise<void>((resolve) => {
    wake = async () => {
      const message = { origin: app.url, registrationId: await registrationId, data: "" };
      await worker.send("ServiceWorker.deliverPushMessage", message);
      resolve();
    };
  });
  await page.close();
  const background = browser.serviceWorkers()[0]!;
  // The first of them, but sooner than in the morning. While the page is open, it may plan anew.
  await background.evaluate(async (address) => {
    const plans = await caches.open("planned-notices");
    const notices = await (await plans.match("/reminder"))!.json();
    notices[0].time = Date.now() + 1000;
    await plans.put("/reminder", new Response(JSON.stringify(notices)));
    await fetch("/api/wake-ups", {
      method: "PUT",
      body: JSON.stringify({ endpoint: address, waits: [1000] }),
    });
  }, ADDRESS);
  await rung;
  await expect.poll(() => notices).toEqual(["Time for your book: A few pages are enough"]);
});
