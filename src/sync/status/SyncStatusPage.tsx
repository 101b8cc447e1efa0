import {
  faArrowDown,
  faArrowUp,
  faCircleCheck,
  faCircleXmark,
  faCloudArrowUp,
  faTriangleExclamation,
  type IconDefinition,
} from "@fortawesome/free-solid-svg-icons";
import { useEffect, useState } from "react";
import type { SyncHealth } from "@/model/sync/SyncHealth";
import { locate } from "@/platform/locator";
import { SyncHealthRepo } from "@/storage/sync/SyncHealthRepo";
import { translate } from "@/text/texts";
import { Icon } from "@/ui/icons/Icon";
import { SmallSpinner } from "@/ui/loading/spinners";
import { AppScaffold } from "@/ui/page/AppScaffold";
import styles from "./SyncStatusPage.module.css";
import { syncHealthLevel } from "./syncHealthLevel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    sync_status: object;
  }
}

const looks = {
  error: { icon: faCircleXmark, color: "var(--error, #d32f2f)" },
  warning: { icon: faTriangleExclamation, color: "#c89d0d" },
  ok: { icon: faCircleCheck, color: "var(--primary-text)" },
};

/** Two digits each, whatever the language: these are read out to who helps. */
function timeText(time: number | null): string {
  if (!time || time <= 0) return translate("sync.status.noRecord");
  const date = new Date(time);
  const two = (value: number) => String(value).padStart(2, "0");
  const day = `${date.getFullYear()}-${two(date.getMonth() + 1)}-${two(date.getDate())}`;
  return `${day} ${two(date.getHours())}:${two(date.getMinutes())}`;
}

function TimeRow({ icon, label, time }: { icon: IconDefinition; label: string; time: number | null }) {
  return (
    <p className={styles.time}>
      <Icon icon={icon} size={12} />
      <span className={styles.label}>{label}</span>
      <span>{timeText(time)}</span>
    </p>
  );
}

/** How this device and the reader's others stand. */
export default function SyncStatusPage() {
  const [health, setHealth] = useState<SyncHealth>();
  useEffect(() => {
    const repo = locate(SyncHealthRepo);
    void repo.load().then(setHealth);
    return repo.changes.listen(setHealth);
  }, []);
  return (
    <AppScaffold title={translate("sync.status.title")}>
      {health ? <HealthCards {...health} /> : <SmallSpinner />}
    </AppScaffold>
  );
}

function HealthCards(health: SyncHealth) {
  const { pendingUploadCount, pendingDownloadCount, quarantinedCount, quarantinedModelKeys } = health;
  const level = syncHealthLevel(health);
  const { icon, color } = looks[level];
  const waiting = [
    pendingUploadCount > 0 && translate("sync.status.uploadWaiting", { count: pendingUploadCount }),
    pendingDownloadCount > 0 && translate("sync.status.downloadWaiting", { count: pendingDownloadCount }),
  ];
  const details = {
    error: translate("sync.status.quarantinedItems", { count: quarantinedCount }),
    warning: waiting.filter(Boolean).join(" · "),
    ok: "",
  };
  return (
    <div className={styles.cards}>
      <section className={styles.card}>
        <p className={styles.level} style={{ color }}>
          <Icon icon={icon} size={20} />
          {translate(`sync.status.${level}`)}
        </p>
        {details[level] && <p className={styles.detail}>{details[level]}</p>}
      </section>
      <section className={styles.card}>
        <TimeRow
          icon={faArrowUp}
          label={translate("sync.status.lastUpload")}
          time={health.lastSuccessfulUploadAt}
        />
        <TimeRow
          icon={faArrowDown}
          label={translate("sync.status.lastDownload")}
          time={health.lastSuccessfulDownloadAt}
        />
      </section>
      {quarantinedCount > 0 && (
        <section className={styles.card}>
          <h2 className={styles.heading}>{translate("sync.status.errorDetail")}</h2>
          {health.lastErrorAt !== null && (
            <TimeRow
              icon={faTriangleExclamation}
              label={translate("sync.status.errorTime")}
              time={health.lastErrorAt}
            />
          )}
          {quarantinedModelKeys.length > 0 && (
            <p>{translate("sync.status.quarantined", { count: quarantinedCount })}</p>
          )}
          {quarantinedModelKeys.map((key) => (
            <code key={key} className={styles.key}>
              {key}
            </code>
          ))}
        </section>
      )}
      {pendingUploadCount > 0 && (
        <section className={styles.card}>
          <p className={styles.pending} style={{ color: looks.warning.color }}>
            <Icon icon={faCloudArrowUp} size={14} />
            {translate("sync.status.pending", { count: pendingUploadCount })}
          </p>
        </section>
      )}
    </div>
  );
}
