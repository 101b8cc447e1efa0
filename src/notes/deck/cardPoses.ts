/** Where a card lies: 1 is half of the room that the deck's card leaves beside itself, or above and below. */
export interface Pose {
  x: number;
  y: number;
  scale: number;
  /** In degrees. */
  angle: number;
}

/** How wide and high a card is, as shares of the deck. */
export const CARD = { width: 0.9, height: 0.65 };

const EASE = "cubic-bezier(0.42, 0, 0.58, 1)";
const TIME = 700;

/** The cards behind the top one look out below it. */
export function restingPose(depth: number): Pose {
  return { x: 0, y: depth * 0.15, scale: 1 - depth * 0.05, angle: 0 };
}

/** Where a card goes that is sent away, and new ones come from. */
export const gonePose = (x: number): Pose => ({
  x: x > 0 ? x + 30 : x - 30,
  y: 0,
  scale: 1,
  angle: x > 0 ? 45 : -45,
});
export const comingPose: Pose = { x: 5, y: 5, scale: 0, angle: 45 };

export function cssOfPose({ x, y, scale, angle }: Pose): string {
  const across = (x * (1 - CARD.width)) / 2 / CARD.width;
  const down = (y * (1 - CARD.height)) / 2 / CARD.height;
  return `translate(${across * 100}%, ${down * 100}%) rotate(${angle}deg) scale(${scale})`;
}

/** Moves a card within a part of the time that all cards of the deck have. Resolves once it has arrived. */
export function moveCard(
  card: HTMLElement,
  from: Pose,
  to: Pose,
  start: number,
  end: number,
): Promise<unknown> {
  const options = {
    delay: start * TIME,
    duration: (end - start) * TIME,
    easing: EASE,
    fill: "both",
  } as const;
  return card.animate([{ transform: cssOfPose(from) }, { transform: cssOfPose(to) }], options).finished;
}
