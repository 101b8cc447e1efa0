/*
 * Pins the generator, the colours and the choice from a list to fixed results, because a changed
 * number would change the picture of an existing seed.
 */
import { expect, test } from "vitest";
import { patternColours } from "./patternColours";
import { remainder, SeededRandom } from "./SeededRandom";

// Worked out with 64-bit whole numbers in another language.
test.each([
  [0, [0.8255140718871702, 0.8863148172405516], [2914183806, 249241694, 410351881]],
  [2025, [0.12689275038400327, 0.1485671386577352], [1716529857, 1027666429, 739148145]],
  [-1, [0.7720972841262559, 0.5830866438362797], [2064817445, 1090148994, 1925559206]],
  [2 ** 52 + 1, [0.06761501019781824, 0.09598126003119056], [2082684657, 451925702, 2342356030]],
])("seed %d draws the same numbers on every device", (seed, fractions, integers) => {
  const random = new SeededRandom(seed);
  // The fractions come first: both lines draw from one generator, so swapping them would change
  // all the numbers.
  expect(fractions.map(() => random.nextDouble())).toEqual(fractions);
  // With this `max`, a low half of 3,000,000,000 or more is drawn again, so the retry is covered
  // too.
  expect(integers.map(() => random.nextInt(3_000_000_000))).toEqual(integers);
});

// Hue in degrees, saturation and lightness in percent. The last product of seed and factor passes 63 bits.
test.each([
  [2025, [224, 46.8, 41.8], [322.8, 75.1, 37.4]],
  [-1, [13, 75, 26.7], [155.3, 55.2, 37]],
  [4_000_000_000, [204, 62.7, 41.3], [324.2, 47.6, 42.2]],
])("the colours of seed %d", (seed, ...expected) => {
  // Takes the numbers out of the colour strings; with 0 digits they may be off by less than 0.5.
  const parts = patternColours(seed).map((color) => color.match(/[\d.]+/g)!.map(Number));
  for (const [index, part] of parts.flat().entries()) expect(part).toBeCloseTo(expected.flat()[index]!, 0);
});

test("a negative seed chooses from the end of a list", () => {
  expect([-1, -18, 0, 17].map((seed) => remainder(seed, 18))).toEqual([17, 0, 0, 17]);
});
