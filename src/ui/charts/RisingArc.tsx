import type { CSSProperties, SVGProps } from "react";

interface RisingArcProps extends SVGProps<SVGCircleElement> {
  /** The share of the ring, from 0 to 1. */
  filled: number;
}

/**
 * What is filled of a ring. It rises from nothing when it first shows, as its class lets it. (`@starting-style` would do the
 * same, but Chrome 119 ends a page that is loaded anew with it.)
 */
export function RisingArc({ filled, style, ...circle }: RisingArcProps) {
  return (
    <circle
      {...circle}
      ref={rise}
      pathLength="1"
      style={{ ...style, "--filled": filled, strokeDashoffset: 1 } as CSSProperties}
    />
  );
}

function rise(arc: SVGCircleElement | null): void {
  if (!arc) return;
  // A value that nobody has asked for or seen is none to start from.
  getComputedStyle(arc).getPropertyValue("stroke-dashoffset");
  arc.style.strokeDashoffset = "";
}
