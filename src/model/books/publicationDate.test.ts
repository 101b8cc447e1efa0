/*
 * Checks parsing and writing together: a missing month drops the day too, so "2020/0/7" becomes
 * "2020".
 */
import { expect, test } from "vitest";
import { formatYmdSlash, parsePublicationDate } from "./publicationDate";

test.each([
  ["2020", "2020"],
  ["2020/3/7", "2020/03/07"],
  ["2020/0/7", "2020"],
  ["999/1", "0999/01"],
  ["2021/04/x/9", "2021/04"],
  ["May 2020", ""],
  ["", ""],
])("the date %j is written as %j", (text, written) => {
  expect(formatYmdSlash(parsePublicationDate(text))).toBe(written);
});
