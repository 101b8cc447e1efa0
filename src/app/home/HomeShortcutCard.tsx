import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { Icon } from "@/ui/icons/Icon";
import { HomeCardFrame } from "./HomeCardFrame";
import styles from "./HomeShortcutCard.module.css";

interface HomeShortcutCardProps {
  title: string;
  subtitle: string;
  icon: IconDefinition;
  onTap: () => void;
}

/** A card of the home page that leads to another page, and says a word about it. */
export function HomeShortcutCard({ icon, ...card }: HomeShortcutCardProps) {
  return (
    <HomeCardFrame
      {...card}
      background={
        <span className={styles.corner}>
          <Icon icon={icon} size={36} />
        </span>
      }
    />
  );
}
