import { expect, test } from "vitest";
import {
  languageDirection,
  languageToLocaleTag,
  nativeLanguageName,
  supportedAppLanguages,
} from "./languages";

test("every language of the app has a name and a locale that the engine knows", () => {
  expect(supportedAppLanguages.join(" ")).toBe("en ko es fr ja zh ru uk ar de it pt tr id pl");
  for (const code of supportedAppLanguages) {
    expect(nativeLanguageName(code)).not.toBe("");
    expect(Intl.DateTimeFormat.supportedLocalesOf(languageToLocaleTag(code))).toHaveLength(1);
    expect(languageDirection(code)).toBe(code === "ar" ? "rtl" : "ltr");
  }
  expect(languageToLocaleTag("vi")).toBe("en-US");
});
