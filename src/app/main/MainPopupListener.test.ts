import { expect, test, vi } from "vitest";
import { EventStream } from "@/platform/EventStream";
import { MainPopupListener } from "./MainPopupListener";

const settle = () => new Promise((resolve) => setTimeout(resolve));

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
