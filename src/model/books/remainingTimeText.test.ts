import { expect, test } from "vitest";
import { engineOfTexts } from "@/text/texts";
import { ReadRecordModel } from "./ReadRecordModel";
import { remainingTimeText } from "./remainingTimeText";

engineOfTexts.addResourceBundle("en", "app", {
  "books.estimatedRemaining": "{0} left",
  "time.formatMinutes": "{0} min",
  "time.formatHours": "{0} h",
  "time.formatHourMinutes": "{0} h {1} min",
});

test("the time that is left is told from one minute on", () => {
  const listening = (left: number) =>
    new ReadRecordModel({ pageType: "TIME", totalPage: 5000, page: 5000 - left });
  const texts = [0, 59, 60, 3600, 3660].map((left) => remainingTimeText(listening(left)));
  expect(texts).toEqual(["", "", "1 min left", "1 h left", "1 h 1 min left"]);
  expect(remainingTimeText(listening(3660), { isAlone: false })).toBe("1 h 1 min");
  expect(remainingTimeText(null)).toBe("");
});
