import { faCircleQuestion } from "@fortawesome/free-solid-svg-icons";
import { formatByteSize } from "@/text/formatByteSize";
import { lookupText } from "@/text/texts";
import { IconTapButton } from "@/ui/buttons/IconTapButton";
import { AnimatedProgressBar } from "@/ui/motion/AnimatedProgressBar";
import { WarningBanner } from "@/ui/rows/WarningBanner";
import { showAppBottomSheet } from "@/ui/sheets/openSheet";
import type { DriveStorageQuota } from "../drive/DriveBackupStore";
import styles from "./BackupScreen.module.css";

/** How much of the Drive is taken, by everything that lies there. A little is always seen. */
export function quotaRatio(quota: DriveStorageQuota | null): number {
  if (!quota?.limit || quota.usage === undefined) return 0;
  return Math.max(0.02, quota.usage / quota.limit);
}

/** The room that the reader has in his Google Drive. */
export function BackupQuotaView({ quota }: { quota: DriveStorageQuota | null }) {
  const ratio = quotaRatio(quota);
  const texts = [quota?.usage, quota?.limit].map((bytes) => formatByteSize(bytes ?? 0));
  return (
    <div className={styles.quota}>
      <AnimatedProgressBar value={ratio} duration={500} height={8} />
      <div className={`${styles.room} ${ratio >= 1 ? styles.full : ""}`}>
        {quota && (quota.limit ? texts.join(" / ") : lookupText("backupQuotaUnlimited"))}
        <IconTapButton
          icon={faCircleQuestion}
          label={lookupText("backupQuotaInfoTitle")}
          size={16}
          onTap={() =>
            showAppBottomSheet(<p className={styles.guide}>{lookupText("backupQuotaInfoDesc")}</p>, {
              title: lookupText("backupQuotaInfoTitle"),
            })
          }
        />
      </div>
      {ratio >= 0.95 && (
        <WarningBanner
          text={`${lookupText("backupQuotaWarningTitle")} ${lookupText("backupQuotaWarningDesc")}`}
        />
      )}
    </div>
  );
}
