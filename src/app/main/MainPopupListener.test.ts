import { afterEach, expect, test, vi } from "vitest";
import { EventStream } from "@/platform/EventStream";
import { MainPopupListener } from "./MainPopupListener";

afterEach(() => void vi.restoreAllMocks());

const settle = () => new Promise((resolve) => setTimeout(resolve));

test("what was just said is not said again", async () => {
  vi.spyOn(Date, "now").mockReturnValue(100_000);
  const events = new EventStream<string>();
  const shown: string[] = [];
  const closing: (() => void)[] = [];
  new MainPopupListener(
    events,
    (event) => {
      shown.push(event);
      return new Promise((resolve) => closing.push(resolve));
    },
    async () => {},
    (event) => event === "new data",
  );
  for (const event of ["new data", "book done", "new data", "book done"]) events.send(event);
  while (shown.length < 3) {
    await settle();
    closing.at(-1)!();
  }
  await settle();
  events.send("new data");
  await settle();
  expect(shown).toEqual(["new data", "book done", "book done"]);
  vi.mocked(Date.now).mockReturnValue(102_000);
  events.send("new data");
  await settle();
  expect(shown).toHaveLength(4);
});

test("popups come one after the other, after the lock page, and one that fails does not keep the others", async () => {
  vi.spyOn(console, "error").mockImplementation(() => {});
  const events = new EventStream<string>();
  const shown: string[] = [];
  let close = () => {};
  let unlock = () => {};
  const locked = new Promise<void>((resolve) => {
    unlock = resolve;
  });
  const listener = new MainPopupListener(
    events,
    async (event) => {
      shown.push(event);
      if (event === "broken") throw new Error("as asked");
      await new Promise<void>((resolve) => {
        close = resolve;
      });
    },
    () => locked,
  );

  for (const event of ["first", "broken", "last", "too late"]) events.send(event);
  await settle();
  expect(shown).toEqual([]);
  unlock();
  await settle();
  expect(shown).toEqual(["first"]);
  close();
  await settle();
  expect(shown).toEqual(["first", "broken", "last"]);

  // The main page is gone.
  listener.dispose();
  close();
  await settle();
  expect(shown).toEqual(["first", "broken", "last"]);
});
