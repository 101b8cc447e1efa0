import { afterEach, expect, test, vi } from "vitest";
import { formatByteSize } from "./formatByteSize";
import { formatTimeAgo } from "./formatTimeAgo";

afterEach(() => void vi.useRealTimers());

test.each([
  [0, "0 Byte"],
  [1023, "1023 Byte"],
  [1024, "1.00 KB"],
  [1_048_575, "1,024.00 KB"],
  [1_048_576, "1.00 MB"],
  [5 * 1024 ** 4, "5,120.00 GB"],
])("%s bytes", (bytes, text) => {
  expect(formatByteSize(bytes).replaceAll(",", "")).toBe(text.replaceAll(",", ""));
});

test.each([
  [-5000, "time.justBefore"],
  [10_999, "time.justBefore"],
  [11_000, "time.ago"],
  [3_599_999, "time.ago"],
])("%s ms ago", (elapsed, key) => {
  vi.useFakeTimers({ now: 1_800_000_000_000 });
  expect(formatTimeAgo(Date.now() - elapsed)).toBe(key);
});
