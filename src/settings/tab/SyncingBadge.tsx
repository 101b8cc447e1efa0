import { faArrowsRotate } from "@fortawesome/free-solid-svg-icons";
import { useSyncActivity } from "@/sync/status/useSyncActivity";
import { Icon } from "@/ui/icons/Icon";
import styles from "./SyncingBadge.module.css";

/** Turns over the icon of the account while its devices are brought in step. */
export function SyncingBadge() {
  if (useSyncActivity() !== "syncing") return null;
  return (
    <span className={styles.badge}>
      <Icon icon={faArrowsRotate} size={10} />
    </span>
  );
}
