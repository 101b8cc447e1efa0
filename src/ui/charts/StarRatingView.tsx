import { faStar as faEmptyStar } from "@fortawesome/free-regular-svg-icons";
import { faStar, faStarHalfStroke } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { Icon } from "../icons/Icon";
import styles from "./StarRatingView.module.css";

interface StarRatingViewProps {
  /** From 0 to 5; a part of a star shows as half of one. */
  rating: number;
  size: number;
  color?: string;
  /** One under the other. */
  isVertical?: boolean;
}

function starOf(fill: number) {
  if (fill >= 1) return faStar;
  return fill > 0 ? faStarHalfStroke : faEmptyStar;
}

/** Five stars, on a ground of their own, so that they also show on a cover. */
export function StarRatingView({ rating, size, color, isVertical }: StarRatingViewProps) {
  return (
    <span
      className={styles.stars}
      data-vertical={isVertical}
      role="img"
      aria-label={translate("rating.stars", { count: rating })}
    >
      {[0, 1, 2, 3, 4].map((index) => (
        <span key={index} className={styles.star}>
          <Icon className={styles.ground} icon={faStar} size={size} color="var(--card-bg)" />
          <Icon icon={starOf(rating - index)} size={size} color={color} />
        </span>
      ))}
    </span>
  );
}
