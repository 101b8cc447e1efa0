/*
 * Checks the queue of banners through its public calls alone: a test adds, closes and removes
 * banners, then compares what is on show and what was dismissed. All tests share the one queue the
 * module exports, so each relies on the reset that runs before it.
 */
import { beforeEach, expect, test } from "vitest";
import { type Banner, banners } from "./banners";

const shown = () =>
  banners.shown.map(({ banner, isClosing }) => `${banner.content}${isClosing ? " leaves" : ""}`);
let dismissed: string[];

function show(content: string, isLasting = false): Banner {
  const banner = { content, displayTime: 2000, isLasting, onDismissed: () => dismissed.push(content) };
  banners.add(banner);
  return banner;
}

beforeEach(() => {
  banners.clear();
  dismissed = [];
});

test("messages come one after the other, above a lasting banner", () => {
  const offer = show("sign in", true);
  const copied = show("copied");
  const waiting = show("saved");
  show("shared");
  expect(shown()).toEqual(["sign in", "copied"]);

  // One that still waits is removed at once, so "saved" is dismissed first; "copied" is on show,
  // so it is only marked as closing until `remove` takes it out.
  banners.close(waiting);
  banners.close(copied);
  expect(shown()).toEqual(["sign in", "copied leaves"]);
  banners.remove(copied);
  expect(shown()).toEqual(["sign in", "shared"]);

  banners.remove(offer);
  // The offer is already gone, so this must not dismiss it a second time.
  banners.close(offer);
  expect(shown()).toEqual(["shared"]);
  expect(dismissed).toEqual(["saved", "copied", "sign in"]);
});

test("a screen that is built anew begins without messages, and shows the next one", () => {
  show("copied");
  banners.clear();
  show("saved");
  expect(shown()).toEqual(["saved"]);
});
