import { weeklyProgressValue } from "@/model/stats/streakMessage";
import { translate, translateCount } from "@/text/texts";
import { AnimatedProgressBar } from "@/ui/motion/AnimatedProgressBar";
import styles from "./WeeklyProgressCard.module.css";

interface WeeklyProgressCardProps {
  readDays: number;
  minDays: number;
  /** Lets the bar fill slowly, after a while. */
  isCelebration?: boolean;
}

/** How far this week is from counting for a weekly streak. */
export function WeeklyProgressCard({ readDays, minDays, isCelebration }: WeeklyProgressCardProps) {
  const [days, goal] = [readDays, minDays].map((count) => translateCount("time.days", count));
  return (
    <div className={styles.card}>
      <p>{translate("streak.weeklyProgress", { days, goal })}</p>
      <AnimatedProgressBar
        value={weeklyProgressValue(readDays, minDays)}
        duration={isCelebration ? 1200 : 600}
        delay={isCelebration ? 800 : 0}
        curve="cubic-bezier(0.215, 0.61, 0.355, 1)"
        color="var(--progress)"
        trackColor="var(--line)"
        height={8}
      />
    </div>
  );
}
