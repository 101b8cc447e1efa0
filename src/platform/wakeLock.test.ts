import { afterEach, expect, test, vi } from "vitest";
import { setWakeLock } from "./wakeLock";

afterEach(() => vi.unstubAllGlobals());

test("the screen stays on while it is wanted, also after a return to the app, and sleeps afterwards", async () => {
  const locks: { released: boolean }[] = [];
  const page = Object.assign(new EventTarget(), { hidden: false });
  const request = async () => {
    const lock = {
      released: false,
      async release() {
        this.released = true;
      },
    };
    locks.push(lock);
    return lock;
  };
  vi.stubGlobal("document", page);
  vi.stubGlobal("navigator", { wakeLock: { request } });
  const held = () => locks.filter((lock) => !lock.released).length;

  await Promise.all([setWakeLock(true), setWakeLock(true)]);
  expect(held()).toBe(1);

  locks[0]!.released = true;
  page.dispatchEvent(new Event("visibilitychange"));
  await vi.waitFor(() => expect(held()).toBe(1));

  await Promise.all([setWakeLock(false), setWakeLock(true), setWakeLock(false)]);
  expect(held()).toBe(0);
});
