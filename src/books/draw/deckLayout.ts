import { cubicBezier } from "@/ui/motion/cubicBezier";

/**
 * Where each card of the draw lies at each moment. The cards stand on an arc that reaches beyond both sides of the
 * screen; the one at its top is upright, in the middle.
 */
export interface Deck {
  width: number;
  height: number;
  cardWidth: number;
  cardHeight: number;
  count: number;
  /** The middle of the arc's circle, below the screen; its radius is the width of the screen. */
  arcY: number;
}

/** How one card is drawn. Its place is that of its middle. */
export interface CardLook {
  x: number;
  y: number;
  turn: string;
  opacity: number;
  isFaceUp: boolean;
}

/** What lets the cards that fall away fall each in its own way. */
export interface Fall {
  delay: number;
  spin: number;
  drift: number;
}

const { PI } = Math;
const fallEase = cubicBezier(0.895, 0.03, 0.685, 0.22);
const spinEase = cubicBezier(0.42, 0, 0.58, 1);

export function deckFor(width: number, height: number): Deck {
  const isWide = width > height;
  const cardHeight = height * (isWide ? 0.4 : 0.25);
  const cardWidth = cardHeight / 1.5;
  const count = Math.ceil((PI * width) / (cardWidth / 2));
  return {
    width,
    height,
    cardWidth,
    cardHeight,
    // An odd number: one card stands in the middle.
    count: count % 2 === 0 ? count + 1 : count,
    arcY: height + width * (isWide ? 0.8 : 0.5),
  };
}

/** From the left end of the arc to its right end, in quarter turns: -1 to 1. */
export function placeOnArc({ count }: Deck, step: number): number {
  return (2 * step) / (count - 1) - 1;
}

function pointOf({ width, arcY }: Deck, place: number): { x: number; y: number } {
  const angle = (place * PI) / 2;
  return { x: width / 2 + width * Math.sin(angle), y: arcY - width * Math.cos(angle) };
}

/** Cards get smaller towards the ends of the arc. */
export function arcCardScale(place: number): number {
  return 1 - 0.4 * Math.abs(place);
}

const clamp = (share: number) => Math.min(Math.max(share, 0), 1);
const flat = (angle: number, scale: number) => `rotate(${angle}rad) scale(${scale})`;
const standing = (angle: number, scale: number) => `perspective(1000px) rotateY(${angle}rad) scale(${scale})`;

/** The cards leave the left end one after the other, and all arrive at the same moment. */
export function staggeredCardProgress({ count }: Deck, index: number, time: number): number {
  const start = index / (count - 1);
  return start === 1 ? Math.floor(time) : clamp((time - start) / (1 - start));
}

export function dealtCard(deck: Deck, index: number, time: number): CardLook {
  const place = placeOnArc(deck, index);
  const share = staggeredCardProgress(deck, index, time);
  return {
    ...pointOf(deck, (place + 1) * share - 1),
    turn: flat((place * PI) / 2, arcCardScale(place) * (0.7 + 0.3 * share)),
    opacity: share,
    isFaceUp: false,
  };
}

/** `lift` is how far the card is pulled out of the fan, from 0 to 1. */
export function fannedCard(deck: Deck, place: number, lift: number): CardLook {
  const { x, y } = pointOf(deck, place);
  return {
    x,
    y: y - 0.7 * deck.cardHeight * lift,
    turn: flat((place * PI) / 2, arcCardScale(place)),
    opacity: 1,
    isFaceUp: false,
  };
}

/** The chosen card comes from the fan to the middle of the screen, while it spins until it shows its face. */
export function chosenCard(deck: Deck, place: number, lift: number, way: number, spin: number): CardLook {
  const from = fannedCard(deck, place, lift);
  const scale = arcCardScale(place);
  return {
    x: from.x + (deck.width / 2 - from.x) * way,
    y: from.y + (deck.height / 2 - from.y) * way,
    turn: standing(-((place * PI) / 2) * (1 - way) - 2 * PI * spin, scale + (1 - scale) * way),
    opacity: 1,
    isFaceUp: spin >= 6.4 || Math.cos(2 * PI * spin) < 0,
  };
}

/** Meanwhile all others fall below the screen. */
export function fallingCard(deck: Deck, place: number, time: number, { delay, spin, drift }: Fall): CardLook {
  const { x, y } = pointOf(deck, place);
  const share = clamp(time - delay);
  const way = fallEase(share);
  return {
    x: x + drift * way,
    y: y + (2 * deck.height - y) * way,
    turn: flat((place * PI) / 2 + spin * spinEase(share), arcCardScale(place)),
    opacity: share <= 0.6 ? 1 : 1 - (share - 0.6) / 0.4,
    isFaceUp: false,
  };
}

/** Before the next draw, the chosen card turns its face away, nods and drops. */
export function leavingCard({ width, height }: Deck, time: number): CardLook {
  const flip = clamp((time - 0.5) / 0.3);
  const leaving = clamp((time - 0.8) / 0.2);
  return {
    x: width / 2,
    y: height / 2 - 5 * Math.sin(leaving * PI) + 2 * height * Math.max(0, 2 * (leaving - 0.5)),
    turn: standing(-PI * (flip + 1), 1),
    opacity: 1 - leaving,
    isFaceUp: flip < 0.5,
  };
}

/** How many steps bring a card to the top of the arc, by the shorter way around. */
export function stepsToTop({ count }: Deck, index: number, scrolled: number): number {
  const top = Math.floor(count / 2);
  const steps = top - index - scrolled;
  return steps - count * Math.round(steps / count);
}
