import { faCheck, faFire } from "@fortawesome/free-solid-svg-icons";
import { weekdayKeys } from "@/model/stats/weekdayKeys";
import { StreakCardViewModel, type StreakDayCell } from "@/stats/streak/StreakCardViewModel";
import { streakLengthText } from "@/stats/streak/streakLengthText";
import { lookupText, translate } from "@/text/texts";
import { Icon } from "@/ui/icons/Icon";
import { pushPage } from "@/ui/navigation/navigator";
import { useViewModel } from "@/ui/useViewModel";
import { HomeCardFrame } from "./HomeCardFrame";
import styles from "./StreakCard.module.css";

/** The streak that stands, and the days of this week. */
export function StreakCard() {
  const [{ isWeekly, count, week }] = useViewModel(() => new StreakCardViewModel());
  return (
    <HomeCardFrame
      title={translate("streak.title")}
      subtitle={count === null ? "" : streakLengthText(count, isWeekly)}
      leading={<Icon icon={faFire} size={34} color="#f44336" />}
      onTap={() => pushPage("streak")}
    >
      <ol className={styles.week}>
        {week.map((cell) => (
          <Day key={cell.day.getTime()} {...cell} />
        ))}
      </ol>
    </HomeCardFrame>
  );
}

function Day({ day, isRead, isToday }: StreakDayCell) {
  return (
    <li aria-current={isToday ? "date" : undefined}>
      {isRead ? (
        <span
          className={`${styles.dot} ${styles.read}`}
          role="img"
          aria-label={translate("stat.daily.active")}
        >
          <Icon icon={faCheck} size={12} />
        </span>
      ) : (
        <span className={styles.dot} />
      )}
      {lookupText(weekdayKeys("sundayFirst")[day.getDay()]!)}
    </li>
  );
}
