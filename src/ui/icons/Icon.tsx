import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import styles from "./Icon.module.css";

interface IconProps {
  icon: IconDefinition;
  /** Side of the square that the icon is centred in, in logical pixels. */
  size: number;
  /** The colour of the text around it when not given. */
  color?: string;
  className?: string;
}

/** "rotate-left" goes back to where something came from; the clockwise one starts anew, everywhere alike. */
const POINTS_ALONG_THE_LINE =
  /(arrow|chevron|angle|caret|long).*(left|right)|(left|right)-long|^rotate-left$/;

/** One glyph. It says nothing to a screen reader: the button around it has the name. */
export function Icon({ icon, size, color, className = "" }: IconProps) {
  const [width, height, , , paths] = icon.icon;
  return (
    <svg
      className={`${styles.icon} ${POINTS_ALONG_THE_LINE.test(icon.iconName) ? styles.mirrored : ""} ${className}`}
      viewBox={`0 0 ${width} ${height}`}
      width={size}
      height={size}
      fill={color ?? "currentColor"}
      aria-hidden="true"
    >
      {[paths].flat().map((path) => (
        <path key={path} d={path} />
      ))}
    </svg>
  );
}
