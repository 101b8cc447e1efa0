/*
 * The book's written language, trimmed and in any case, wins over the letters of its title, and
 * the app's language is the last resort.
 */
import { expect, test } from "vitest";
import { recognitionLanguage } from "./recognitionLanguage";

test.each([
  ["ko", "Emma", "en", "kor"],
  ["Français", "Emma", "en", "fra"],
  ["German ", "Emma", "en", "deu"],
  ["", "채식주의자", "en", "kor"],
  ["", "活着", "zh", "chi_sim"],
  ["Klingon", "Emma", "pl", "pol"],
])("a book in %j called %s, in an app in %s, is read as %s", (language, title, app, expected) => {
  expect(recognitionLanguage({ language, title }, app)).toBe(expected);
});
