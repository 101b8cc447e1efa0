import { faArrowsRotate, faCloudArrowUp, faLinkSlash } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { Icon } from "../icons/Icon";
import styles from "./SyncStatusBadge.module.css";

const ICONS = { syncing: faArrowsRotate, offline: faLinkSlash, reuploadingDb: faCloudArrowUp };

/** Tells at the top of the screen, over every page, what the sync is doing. */
export function SyncStatusBadge({ state }: { state: "idle" | keyof typeof ICONS }) {
  if (state === "idle") return null;
  return (
    <span className={styles.badge} role="status" aria-label={translate(`sync.activity.${state}`)}>
      <Icon className={state === "syncing" ? styles.turning : undefined} icon={ICONS[state]} size={16} />
    </span>
  );
}
