import { faCircleCheck } from "@fortawesome/free-solid-svg-icons";
import { Icon } from "../icons/Icon";
import { ChoiceCard, type ChoiceCardProps } from "./ChoiceCard";
import styles from "./SelectableCard.module.css";

/** A card with a large check that slides into its corner once it is chosen. Words leave 56 px for it at their end. */
export function SelectableCard({ padding = 16, children, ...props }: ChoiceCardProps) {
  const { isSelected } = props;
  return (
    <ChoiceCard
      radius={8}
      background={isSelected ? "var(--primary)" : undefined}
      backgroundOpacity={isSelected ? 0.3 : 1}
      shadowColor={isSelected ? "var(--primary)" : undefined}
      shadowOpacity={isSelected ? 0.2 : 0.05}
      {...props}
    >
      <span className={styles.clip}>
        <Icon className={styles.check} icon={faCircleCheck} size={72} />
      </span>
      <span className={styles.content} style={{ padding }}>
        {children}
      </span>
    </ChoiceCard>
  );
}
