import { faStar as faEmptyStar } from "@fortawesome/free-regular-svg-icons";
import { faStar, faStarHalfStroke, type IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import styles from "./StarRatingView.module.css";

interface StarRatingViewProps {
  /** From 0 to 5; a part of a star shows as half of one. */
  rating: number;
  size: number;
  color?: string;
  /** One under the other. */
  isVertical?: boolean;
}

/** The side of the square that each star is drawn in. */
const SIDE = 576;

function starOf(fill: number): IconDefinition {
  if (fill >= 1) return faStar;
  return fill > 0 ? faStarHalfStroke : faEmptyStar;
}

function pathOf({ icon }: IconDefinition): string {
  return [icon[4]].flat().join("");
}

/** Five stars, on a ground of their own, so that they also show on a cover. One drawing: long lists have many. */
export function StarRatingView({ rating, size, color = "currentColor", isVertical }: StarRatingViewProps) {
  const [across, down] = isVertical ? [0, SIDE] : [SIDE, 0];
  const [width, height] = isVertical ? [1, 5] : [5, 1];
  return (
    <svg
      className={styles.stars}
      viewBox={`0 0 ${width * SIDE} ${height * SIDE}`}
      width={width * size}
      height={height * size}
      role="img"
      aria-label={translate("rating.stars", { count: rating })}
    >
      {[0, 1, 2, 3, 4].map((index) => (
        <g key={index} transform={`translate(${index * across} ${index * down + 32})`}>
          <path d={pathOf(faStar)} fill="var(--card-bg)" />
          <path d={pathOf(starOf(rating - index))} fill={color} />
        </g>
      ))}
    </svg>
  );
}
