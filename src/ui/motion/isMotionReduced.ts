/** Whether the device asks for as little movement as possible. Style sheets ask it by themselves. */
export function isMotionReduced(): boolean {
  return matchMedia("(prefers-reduced-motion: reduce)").matches;
}
