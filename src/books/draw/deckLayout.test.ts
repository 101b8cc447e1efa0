/*
 * Checks the card geometry on one upright screen of 400 by 800: the size of the deck, the way to
 * the top, and matching looks where one movement hands over to the next.
 */
import { expect, test } from "vitest";
import {
  chosenCard,
  dealtCard,
  deckFor,
  fannedCard,
  leavingCard,
  placeOnArc,
  stepsToTop,
} from "./deckLayout";

const deck = deckFor(400, 800);

test("a phone has 19 cards, of which the middle one stands upright at the top of the arc", () => {
  // The height is 800 * 0.25 = 200 and the width 133.3, so 400 * PI / 66.7 = 18.8 is rounded up to
  // 19, which is odd already.
  expect(deck).toMatchObject({ count: 19, cardHeight: 200 });
  const middle = fannedCard(deck, placeOnArc(deck, 9), 0);
  expect(middle).toMatchObject({ x: 200, y: 600, turn: "rotate(0rad) scale(1)" });
});

test("a card comes to the top by the shorter way around", () => {
  expect([0, 9, 10, 18].map((index) => stepsToTop(deck, index, 0))).toEqual([9, 0, -1, -9]);
  // After a turn by 15 cards, the first one stands behind the top.
  expect(stepsToTop(deck, 0, 15)).toBe(-6);
  // 9 - 9 + 38 = 38 steps are two full rounds of 19, so nothing is left to turn.
  expect(stepsToTop(deck, 9, -38)).toBe(0);
});

test("no card jumps from one part of the game to the next", () => {
  for (let index = 0; index < deck.count; index++) {
    const place = placeOnArc(deck, index);
    const [dealt, fanned] = [dealtCard(deck, index, 1), fannedCard(deck, place, 0)];
    expect(dealt.x).toBeCloseTo(fanned.x);
    expect(dealt.turn).toBe(fanned.turn);
    const [shown, leaving] = [chosenCard(deck, place, 1, 1, 6.5), leavingCard(deck, 0)];
    expect([shown.x, shown.y, shown.isFaceUp]).toEqual([leaving.x, leaving.y, leaving.isFaceUp]);
  }
});
