/*
 * Draws a card with the average star of the rated readings and, for each star group, a row of
 * stars beside a bar. The filter runs first, and the average, the groups and the bar lengths are
 * all taken from its result. With a tap handler the card also gets a shadow and a chevron; without
 * one it stays flat.
 */
import { faCircleChevronRight } from "@fortawesome/free-solid-svg-icons";
import type { BookReadEntry } from "@/model/stats/bookEntries";
import { averageStar, groupReadsByStar, isRated } from "@/model/stats/starRatings";
import { numberFormatWithFallback } from "@/text/numbers";
import { translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { StarRatingView } from "@/ui/charts/StarRatingView";
import { Icon } from "@/ui/icons/Icon";
import { AnimatedProgressBar } from "@/ui/motion/AnimatedProgressBar";
import styles from "./StarRatingStatCard.module.css";

interface StarRatingStatCardProps {
  entries: readonly BookReadEntry[];
  /** Opens the books behind the stars. */
  onTap?: () => void;
}

/** How readings were rated: on average, and how often each way. */
export function StarRatingStatCard({ entries, onTap }: StarRatingStatCardProps) {
  // Unrated readings are dropped here so that they weigh neither on the average nor on the shares.
  // If 8 of 10 readings are rated, a group of 2 fills 2 / 8 = 0.25 of its bar, not 0.2.
  const rated = entries.filter(isRated);
  return (
    <CardBox className={styles.card} radius={16} padding={16} shadowOpacity={onTap ? 0.05 : 0} onTap={onTap}>
      <p className={styles.title}>
        {translate("books.starAverage")}
        {onTap && <Icon className={styles.more} icon={faCircleChevronRight} size={20} />}
      </p>
      <div className={styles.content}>
        <strong className={styles.average}>
          {numberFormatWithFallback("0.0").format(averageStar(rated))}
        </strong>
        <div className={styles.stars}>
          {groupReadsByStar(rated).map((group) => (
            <div key={group.star} className={styles.row}>
              <StarRatingView rating={group.star} size={10} />
              <AnimatedProgressBar
                value={group.entries.length / rated.length}
                duration={700}
                delay={100}
                height={3}
              />
            </div>
          ))}
        </div>
      </div>
    </CardBox>
  );
}
