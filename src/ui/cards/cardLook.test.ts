import { expect, test } from "vitest";
import { cardLook } from "./cardLook";

test("fill and shadow keep within full and none, and the shadow weakens with the fill", () => {
  const strengths = [
    [{}, "100%", "10%"],
    [{ backgroundOpacity: 2 }, "100%", "10%"],
    [{ backgroundOpacity: Number.NaN }, "100%", "10%"],
    [{ backgroundOpacity: 0.5 }, "50%", "5%"],
    [{ backgroundOpacity: -1 }, "0%", "0%"],
    [{ shadowOpacity: Number.POSITIVE_INFINITY }, "100%", "100%"],
  ] as const;
  for (const [look, fill, shadow] of strengths) {
    const [style] = cardLook(look);
    expect(style.backgroundColor).toContain(` ${fill},`);
    expect(style.boxShadow).toContain(` ${shadow},`);
  }
});
