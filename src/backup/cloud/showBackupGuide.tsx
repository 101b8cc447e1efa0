import { translate } from "@/text/texts";
import { showAppBottomSheet } from "@/ui/sheets/openSheet";
import styles from "./BackupScreen.module.css";

const parts = [
  { title: "backup.guide.backupTitle", steps: ["backup.guide.backupStep1", "backup.guide.backupStep2"] },
  {
    title: "backup.guide.restoreTitle",
    steps: [
      "backup.guide.restoreStep1",
      "backup.guide.restoreStep2",
      "backup.guide.restoreStep3",
      "backup.guide.restoreStep4",
    ],
  },
] as const;

/** How backups are made and brought back. */
export function showBackupGuide(): void {
  void showAppBottomSheet(
    <div className={styles.guide}>
      {parts.map(({ title, steps }) => (
        <section key={title}>
          <h3>{translate(title)}</h3>
          <ol>
            {steps.map((step) => (
              <li key={step}>{translate(step)}</li>
            ))}
          </ol>
        </section>
      ))}
    </div>,
    { title: translate("backup.guide.title") },
  );
}
