import { expect, test } from "vitest";
import { isValidEmail, isValidPassword } from "./accountRules";
import { isValidNumberRange, isValidNumberUpTo, isValidTimeRange } from "./fieldRules";
import { isHttpUrl, webLinkIn } from "./links";

const at = (hours: number, minutes = 0, seconds = 0) => ({ hours, minutes, seconds });

test("a range has two ends in order, which may be the same", () => {
  expect(isValidTimeRange([at(8), at(8)])).toBe(true);
  expect(isValidTimeRange([at(8, 59, 59), at(9)])).toBe(true);
  expect(isValidTimeRange([at(9), at(8, 59, 59)])).toBe(false);
  expect(isValidTimeRange([at(9)])).toBe(false);

  expect(isValidNumberRange(["3", "3"])).toBe(true);
  expect(isValidNumberRange(["9", "10"])).toBe(true);
  expect(isValidNumberRange(["٣", "3,5"])).toBe(true);
  expect(isValidNumberRange(["10", "9"])).toBe(false);
  expect(isValidNumberRange(["a", "3"])).toBe(false);
  expect(isValidNumberRange(["3", ""])).toBe(false);
  expect(isValidNumberRange(["3"])).toBe(false);
});

test("a number keeps within its limit", () => {
  const accepted = ["0", "320", "319.5", "-1", "321", "", "many"].filter((text) =>
    isValidNumberUpTo(text, 320),
  );
  expect(accepted).toEqual(["0", "320", "319.5"]);
});

test("e-mail addresses", () => {
  const addresses = ["a@b.co", "first.last@mail.example.org", '"a b"@b.co', "a@[10.0.0.1]"];
  expect(addresses.filter(isValidEmail)).toEqual(addresses);
  expect(["", "a", "a@b", "a b@c.de", "a@b.c", "a@b.co ", "a@@b.co", "a.@b.co"].filter(isValidEmail)).toEqual(
    [],
  );
});

test("a password has 8 characters, a letter, a digit and a sign", () => {
  const passwords = ["abcdef1!", "1234567a]", "passwort-1", "a1\\aaaaaa", "pass word 1'"];
  expect(passwords.filter(isValidPassword)).toEqual(passwords);
  expect(
    ["abcde1!", "abcdefg!", "1234567!", "abcdefg1", "abcdefg1 ", "ab1!\nabcd"].filter(isValidPassword),
  ).toEqual([]);
});

test("web links, alone and within a text", () => {
  expect([" https://a.b/c", "http://a"].filter(isHttpUrl)).toHaveLength(2);
  expect(["", null, "HTTPS://a.b", "images/http://a", "ftp://a"].filter(isHttpUrl)).toEqual([]);
  expect(webLinkIn("see www.a.b/c.jpg, please")).toBe("https://www.a.b/c.jpg");
  expect(webLinkIn("so:Https://a.b/c?size=2&key=a==")).toBe("https://a.b/c?size=2&key=a==");
  expect(["", "www", "www.", "a book about http", "https://", "http://[a"].filter(webLinkIn)).toEqual([]);
});
