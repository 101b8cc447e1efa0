import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { disableWakeLock, setWakeLock } from "./wakeLock";

let locks: { released: boolean }[];
let page: EventTarget;
let refusal: Error | undefined;
const held = () => locks.filter((lock) => !lock.released).length;

async function request() {
  if (refusal) throw refusal;
  const lock = {
    released: false,
    async release() {
      this.released = true;
    },
  };
  locks.push(lock);
  return lock;
}

beforeEach(() => {
  locks = [];
  refusal = undefined;
  page = Object.assign(new EventTarget(), { hidden: false });
  vi.stubGlobal("document", page);
  vi.stubGlobal("navigator", { wakeLock: { request } });
  vi.spyOn(console, "error").mockImplementation(() => {});
});
afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});

test("the screen stays on while it is wanted, also after a return to the app, and sleeps afterwards", async () => {
  await Promise.all([setWakeLock(true), setWakeLock(true)]);
  expect(held()).toBe(1);

  locks[0]!.released = true;
  page.dispatchEvent(new Event("visibilitychange"));
  await vi.waitFor(() => expect(held()).toBe(1));

  await Promise.all([disableWakeLock(), setWakeLock(true), disableWakeLock()]);
  expect(held()).toBe(0);
});

test("a device that refuses stops nobody, and is asked again", async () => {
  refusal = new Error("low battery");
  await setWakeLock(true);
  refusal = undefined;
  await setWakeLock(true);
  expect(held()).toBe(1);
  await disableWakeLock();
});
