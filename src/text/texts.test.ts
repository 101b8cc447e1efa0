import { expect, test } from "vitest";
import * as texts from "./texts";

// These tests bring texts of their own.
const { translate, translateCount, lookupText } = texts as unknown as Record<
  "translate" | "translateCount" | "lookupText",
  (key: string, ...args: unknown[]) => string
>;

texts.engineOfTexts.addResourceBundle("en", "app", {
  "a.named": "{title} by {name}",
  "a.days_one": "{count} day",
  "a.days_other": "{count} days",
});
texts.engineOfTexts.addResourceBundle("en", "short", { twice: "{n} and {n}" });

test("arguments are put in as they are, and one without a value leaves its placeholder", () => {
  expect(translate("a.named", { title: "$t(a.days) {name} $&", name: "Ann" })).toBe(
    "$t(a.days) {name} $& by Ann",
  );
  expect(translate("a.days", { count: 1 })).toBe("1 day");
  expect(translate("a.days", { count: 0 })).toBe("0 days");
  expect(translateCount("a.days", 1)).toBe("1 day");
  expect(translateCount("a.days", 12345)).toBe("12,345 days");
  expect(lookupText("twice", { n: 3 })).toBe("3 and 3");
  expect(lookupText("twice", { n: null })).toBe("{n} and {n}");
  expect(lookupText("unknown")).toBe("");
});
