import { faBullseye } from "@fortawesome/free-solid-svg-icons";
import type { GoalUnit } from "@/model/goals/GoalModel";
import { formatGoalValue, haveReadText } from "@/model/goals/goalTexts";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { ProgressRingView } from "@/ui/charts/ProgressRingView";
import { Icon } from "@/ui/icons/Icon";
import styles from "./GoalProgressCard.module.css";

interface GoalProgressCardProps {
  unit: GoalUnit;
  /** Null or 0 while there is no goal. */
  target: number | null;
  /** What was reached, in the same unit. */
  progress: number;
  /** How long the ring takes to fill, in milliseconds. */
  duration: number;
  onTap: () => void;
}

/** How far the reader has come toward a goal; without one, the way to set it. */
export function GoalProgressCard({ unit, target, progress, duration, onTap }: GoalProgressCardProps) {
  const { percentWithDecimalPoints } = useSettings();
  if (!target) {
    return (
      <CardBox className={styles.card} radius={16} shadowOpacity={0.05} onTap={onTap}>
        <Icon icon={faBullseye} size={60} color="var(--primary-text)" />
        <div>
          <p className={styles.main}>{translate("goal.empty.title")}</p>
          <p className={styles.soft}>{translate("goal.empty.subtitle")}</p>
        </div>
      </CardBox>
    );
  }
  return (
    <CardBox className={styles.card} radius={16} shadowOpacity={0.05} onTap={onTap}>
      <ProgressRingView progress={progress / target} size={70} duration={duration} />
      <div>
        <p className={styles.soft}>
          {translate("goal.target", [formatGoalValue(unit, target, percentWithDecimalPoints)])}
        </p>
        <p className={styles.main}>{haveReadText(unit, progress, percentWithDecimalPoints)}</p>
      </div>
    </CardBox>
  );
}
