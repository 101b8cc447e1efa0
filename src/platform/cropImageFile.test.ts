import { expect, test } from "vitest";
import { sizeWithin } from "./cropImageFile";

test.each([
  ["keeps its proportions", 4000, 3000, { maxWidth: 1080, maxHeight: 1920 }, [1080, 810]],
  ["obeys the tighter limit", 800, 2400, { maxWidth: 1080, maxHeight: 1920 }, [640, 1920]],
  ["never grows", 100, 50, { maxWidth: 1080, maxHeight: 1920 }, [100, 50]],
  ["has no limit where none is given", 4000, 3000, {}, [4000, 3000]],
  ["keeps a thin line", 5000, 2, { maxWidth: 100 }, [100, 1]],
])("a picture %s", (_, width, height, limits, size) => {
  expect(sizeWithin(width, height, limits)).toEqual(size);
});
