/** A dashed circle that fills its box, where a picture will be one day. */
export function DashedCirclePlaceholder({ color = "var(--line)" }: { color?: string }) {
  return (
    <svg width="100%" height="100%" viewBox="0 0 64 64" fill="none" stroke={color} aria-hidden="true">
      <circle cx="32" cy="32" r="30" strokeWidth="4" pathLength="184" strokeDasharray="4" />
    </svg>
  );
}
