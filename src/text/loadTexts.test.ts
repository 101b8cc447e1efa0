import { afterEach, expect, test, vi } from "vitest";
import { loadTexts } from "./loadTexts";
import { formatNumberGrouped } from "./numbers";
import * as texts from "./texts";

// These tests bring texts of their own.
const { translate, lookupText } = texts as unknown as Record<
  "translate" | "translateCount" | "lookupText",
  (key: string, ...args: unknown[]) => string
>;

const files: Record<string, string> = {
  "/res/langs/en.json": JSON.stringify({ "a.title": "Title", "a.more": "More" }),
  "/res/lib_langs/en.json": JSON.stringify({ ok: "OK" }),
  "/res/langs/de.json": JSON.stringify({ "a.title": "Titel" }),
  "/res/lib_langs/de.json": "<!doctype html>",
};

/** Answers Italian last, as a slow network might. */
function serve(url: string): Promise<Response> {
  const answer = new Response(files[url] ?? "", { status: files[url] ? 200 : 404 });
  return new Promise((done) => setTimeout(done, url.includes("it") ? 20 : 0, answer));
}

afterEach(() => vi.unstubAllGlobals());

test("English stands in for missing texts and files, and the language that was asked for last stays", async () => {
  vi.stubGlobal("fetch", serve);
  vi.spyOn(console, "warn").mockImplementation(() => {});

  await loadTexts("de");
  expect(translate("a.title")).toBe("Titel");
  expect(translate("a.more")).toBe("More");
  expect(lookupText("ok")).toBe("OK");
  expect(formatNumberGrouped(1234567)).toBe("1.234.567");

  await loadTexts("pl");
  expect(translate("a.title")).toBe("Title");

  await Promise.all([loadTexts("it"), loadTexts("en")]);
  expect(translate("a.title")).toBe("Title");
  expect(formatNumberGrouped(1234567)).toBe("1,234,567");
});
