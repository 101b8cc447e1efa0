import { faShieldHalved, faSkull } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { Icon } from "@/ui/icons/Icon";
import { replacePage } from "@/ui/navigation/navigator";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { AssetIcon } from "@/ui/pictures/AssetIcon";
import styles from "./BackupReminderPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    backup_request: object;
  }
}

/** Why a backup matters, and the way to one. */
export default function BackupReminderPage() {
  const page = usePage<"backup_request">();
  return (
    <AppScaffold
      title={translate("backup.request.title")}
      toolbar={
        <div className={styles.go}>
          <FilledButton
            label={translate("backup.request.go")}
            onTap={() => replacePage(page, "backup", { openedFromReminder: true })}
          />
        </div>
      }
    >
      <div className={styles.picture}>
        <AssetIcon path="images/undraw_notify_re_65on.svg" size={220} />
      </div>
      <p className={`${styles.reason} ${styles.warning}`}>
        <Icon icon={faSkull} size={24} />
        {translate("backup.request.desc1Warning")}
      </p>
      <p className={styles.reason}>
        <Icon icon={faShieldHalved} size={24} />
        {translate("backup.request.desc2")}
      </p>
    </AppScaffold>
  );
}
