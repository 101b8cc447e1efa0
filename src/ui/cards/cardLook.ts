import type { CSSProperties } from "react";

export interface CardLook {
  /** Rounding of the corners, in pixels or as a style; 8, 16 and 32 are usual. Square when not given. */
  radius?: number | string;
  padding?: number | string;
  /** The theme's card colour when not given. */
  background?: string;
  backgroundOpacity?: number;
  /** The theme's text colour when not given. */
  shadowColor?: string;
  /** 0.1 when not given; 0.05 for flat rows, 0.2 or 0.3 for marked items. */
  shadowOpacity?: number;
  /** 10 when not given; 5 for small chips. */
  shadowBlur?: number;
}

function opacityOf(value: number): number {
  return Number.isFinite(value) ? Math.min(Math.max(value, 0), 1) : 1;
}

function withOpacity(color: string, opacity: number): string {
  return `color-mix(in srgb, ${color} ${+(opacity * 100).toFixed(2)}%, transparent)`;
}

/** Splits the look off the other properties and makes it a style. A shadow is never stronger than its fill. */
export function cardLook<T extends CardLook>(props: T): [CSSProperties, Omit<T, keyof CardLook>] {
  const {
    radius,
    padding,
    background = "var(--card-bg)",
    backgroundOpacity = 1,
    shadowColor = "var(--text)",
    shadowOpacity = 0.1,
    shadowBlur = 10,
    ...others
  } = props;
  const fill = opacityOf(backgroundOpacity);
  const shadow = withOpacity(shadowColor, fill * opacityOf(shadowOpacity));
  const look = {
    borderRadius: radius,
    padding,
    backgroundColor: withOpacity(background, fill),
    boxShadow: `1px 1px ${shadowBlur}px 1px ${shadow}`,
  };
  return [look, others];
}
