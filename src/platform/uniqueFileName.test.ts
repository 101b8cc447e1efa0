import { afterEach, expect, test, vi } from "vitest";
import { uniqueFileName } from "./uniqueFileName";

afterEach(() => void vi.useRealTimers());

test("no name is given twice, not within one millisecond nor when the clock is set back", () => {
  vi.useFakeTimers({ now: 5000 });
  const names = [uniqueFileName("cover", "jpg"), uniqueFileName("cover", "jpg")];
  vi.setSystemTime(4000);
  names.push(uniqueFileName("cover", "jpg"));
  expect(names).toEqual(["cover_5000.jpg", "cover_5001.jpg", "cover_5002.jpg"]);
});
