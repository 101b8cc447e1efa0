import { lookupText } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { MarkerText } from "@/ui/words/MarkerText";
import styles from "./HomeSectionHeader.module.css";

interface HomeSectionHeaderProps {
  title: string;
  /** Opens all of which the section shows the first; none when it shows all. */
  onShowAll?: () => void;
}

/** The heading of a strip that is scrolled sideways. */
export function HomeSectionHeader({ title, onShowAll }: HomeSectionHeaderProps) {
  return (
    <div className={styles.header}>
      <h2 className={styles.title}>
        <MarkerText text={title} />
      </h2>
      {onShowAll && (
        <TapArea
          className={styles.showAll}
          aria-label={`${lookupText("showAll")}: ${title}`}
          onTap={onShowAll}
        >
          <span className={styles.chip}>{lookupText("showAll")}</span>
        </TapArea>
      )}
    </div>
  );
}
