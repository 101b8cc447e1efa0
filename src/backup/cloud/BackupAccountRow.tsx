import { lookupText, translate } from "@/text/texts";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";
import { InitialsAvatar } from "@/ui/pictures/InitialsAvatar";
import type { BackupPageViewModel } from "./BackupPageViewModel";
import styles from "./BackupScreen.module.css";

interface BackupAccountRowProps {
  account: BackupPageViewModel;
  onLogOut: () => void;
}

/** Whose backups these are, and the way out. */
export function BackupAccountRow({ account, onLogOut }: BackupAccountRowProps) {
  const { kind, user } = account.state;
  async function askToLogOut(): Promise<void> {
    const answer = await showConfirmDialog({
      title: lookupText("logout"),
      message: lookupText("logoutConfirmMessage"),
      secondMessage: account.signsOutToo ? translate("userInfo.signOut.message") : undefined,
      dismissText: lookupText("noWaitAMinute"),
    });
    if (answer === "ok") onLogOut();
  }
  return (
    <div className={styles.account}>
      {user && <InitialsAvatar text={user.name || user.email} image={user.photo} radius={24} />}
      <div className={styles.who}>
        <bdi>{kind === "iCloud" ? lookupText("iCloudFolder") : user?.email}</bdi>
        <span className={styles.logOut}>
          <UnderlinedTextButton onTap={askToLogOut}>{lookupText("logout")}</UnderlinedTextButton>
        </span>
      </div>
    </div>
  );
}
