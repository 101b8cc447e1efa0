import styles from "./BurstIconButton.module.css";
import { cubicBezier } from "./cubicBezier";

/** Side of the square that ring and dots are laid out in; the dots fly out of it. */
const SIZE = 40;
const DURATION = 1000;
const DOTS = 5;

const ease = cubicBezier(0.25, 0.1, 0.25, 1);
const mix = (from: number, to: number, share: number) => from + (to - from) * share;

/**
 * The ring grows with its outer edge ahead of the inner one, until that has caught up. It is made of a disc and a
 * hole over it, so that both only change their scale.
 */
const ringFrames = Array.from({ length: 21 }, (_, index) => {
  const time = index / 40;
  const outer = mix(0.1, 1, ease(time / 0.3));
  const inner = mix(0.2, 1, ease((time - 0.2) / 0.3));
  if (outer <= inner) return { disc: 0, hole: 0 };
  return { disc: (3 * outer - inner) / 2, hole: (outer + inner) / 2 };
});

function addPart(stage: HTMLElement, size: number, background: string): HTMLElement {
  const part = document.createElement("span");
  part.className = styles.part!;
  part.style.cssText = `inline-size: ${size}px; block-size: ${size}px; background: ${background}`;
  stage.append(part);
  return part;
}

function playRing(stage: HTMLElement, [from, to]: [string, string]): void {
  const disc = addPart(stage, SIZE, from);
  const hole = addPart(stage, SIZE, "var(--ground)");
  const timing = { duration: DURATION / 2, fill: "forwards" } as const;
  disc.animate({ scale: ringFrames.map((frame) => frame.disc) }, timing);
  hole.animate({ scale: ringFrames.map((frame) => frame.hole) }, timing);
  disc.animate({ backgroundColor: [from, from, to], offset: [0, 0.2, 0.6] }, timing);
}

/** A dot flies up, fades and shrinks at the end, and goes through its colours twice. */
function playDot(stage: HTMLElement, colors: string[]): void {
  const random = Math.random;
  const color = () => colors[Math.floor(random() * colors.length)]!;
  const [from, to] = [color(), color()];
  const size = 2 * SIZE * mix(0.05, 0.15, random());
  const x = (SIZE / 2) * mix(0.5, 1.5, random()) - size / 2;
  const y = (SIZE / 2) * mix(0.5, 1, random()) - size / 2;
  const end = `${x + SIZE * mix(-0.2, 0.2, random())}px ${y - SIZE * mix(0.5, 1.5, random())}px`;

  const dot = addPart(stage, size, from);
  const timing = {
    delay: DURATION / 10,
    duration: DURATION * 0.9,
    easing: "ease-out",
    fill: "both",
  } as const;
  dot.animate({ translate: [`${x}px ${y}px`, end] }, timing);
  dot.animate({ scale: [1, 1, 0], offset: [0, 0.7, 1] }, timing);
  dot.animate({ opacity: [1, 1, 0], offset: [0, 0.6, 1] }, timing);
  dot.animate({ backgroundColor: [from, to, from, to], offset: [0, 0.5, 0.5, 1] }, timing);
}

/** Plays once on an empty stage, and leaves it empty. */
export function playBurst(
  stage: HTMLElement,
  icon: HTMLElement,
  ringColors: [string, string],
  dotColors: string[],
): void {
  playRing(stage, ringColors);
  if (dotColors.length > 0) for (let i = 0; i < DOTS; i++) playDot(stage, dotColors);
  const overshoot = "cubic-bezier(0.333, 1.833, 0.667, 1)";
  const pop = icon.animate(
    [
      { scale: 0.2 },
      { scale: 0.2, offset: 0.35, easing: overshoot },
      { scale: 1, offset: 0.7 },
      { scale: 1 },
    ],
    DURATION,
  );
  pop.onfinish = () => stage.replaceChildren();
}
