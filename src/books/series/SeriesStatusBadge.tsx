import { Icon } from "@/ui/icons/Icon";
import styles from "./SeriesStatus.module.css";
import { seriesStatusLabel, seriesStatusStyle } from "./seriesStatusStyle";

/** Tells by its sign alone how far the publication of a series is. */
export function SeriesStatusBadge({ status }: { status: string }) {
  const { icon, ...look } = seriesStatusStyle(status);
  return (
    <span className={styles.badge} style={look} role="img" aria-label={seriesStatusLabel(status)}>
      <Icon icon={icon} size={10} />
    </span>
  );
}
