/*
 * Takes one `LiveCloud` through a whole session with a fake clock, a fake document and event
 * sources that the test fires by hand. The stages build on each other, since the count of sources
 * made so far carries over.
 */
import { afterEach, expect, test, vi } from "vitest";
import type { ConnectivityService } from "@/platform/ConnectivityService";
import { LiveCloud } from "./LiveCloud";

afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

test("it listens while the app is shown, and begins anew after silence or an answer that is no stream", () => {
  vi.useFakeTimers();
  const page = Object.assign(new EventTarget(), { visibilityState: "visible" });
  vi.stubGlobal("document", page);
  const sources: (EventTarget & { isClosed: boolean })[] = [];
  const open = () => {
    const source = Object.assign(new EventTarget(), {
      isClosed: false,
      close: () => Object.assign(source, { isClosed: true }),
    });
    sources.push(source);
    return source as unknown as EventSource;
  };
  const connectivity = { isConnected: () => true, listen: () => () => {} };
  const live = new LiveCloud(connectivity as unknown as ConnectivityService, open);
  const heard: string[] = [];
  live.news.listen((news) => heard.push(news));
  const say = (word: string) => sources.at(-1)!.dispatchEvent(new Event(word));
  const openNow = () => sources.filter(({ isClosed }) => !isClosed).length;

  live.open("phone");
  for (const word of ["alive", "changes", "alive"]) say(word);
  expect(heard).toEqual(["opened", "changes"]);

  // After 60 s without a word the first source is closed and a second one opened; its own silence
  // would end at 120 s.
  vi.advanceTimersByTime(61_000);
  expect([sources.length, openNow()]).toEqual([2, 1]);
  say("error");
  // The first error has already dropped this source, so the second is ignored. The retry comes
  // after 1 s, within the 10 s below.
  say("error");
  expect(openNow()).toBe(0);
  vi.advanceTimersByTime(10_000);
  say("alive");
  // The third thing heard is another "opened", because disconnecting reset `isOpen`.
  expect([sources.length, openNow(), heard.length]).toEqual([3, 1, 3]);

  page.visibilityState = "hidden";
  page.dispatchEvent(new Event("visibilitychange"));
  vi.advanceTimersByTime(600_000);
  expect(openNow()).toBe(0);
  page.visibilityState = "visible";
  page.dispatchEvent(new Event("visibilitychange"));
  expect([sources.length, openNow()]).toEqual([4, 1]);
  live.close();
  vi.advanceTimersByTime(600_000);
  expect([sources.length, openNow()]).toEqual([4, 0]);
});
