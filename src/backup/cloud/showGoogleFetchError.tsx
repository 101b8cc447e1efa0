import { openLink } from "@/platform/openLink";
import { lookupText } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import styles from "./BackupScreen.module.css";

const CONNECTED_APPS = "https://myaccount.google.com/connections";

/** What helps when Google doesn't let us to the reader's backups. */
export function GoogleFetchErrorPanel({ message }: { message?: string }) {
  return (
    <div>
      <p>{lookupText("backupCannotFetchGoogle")}</p>
      <TapArea className={styles.link} onTap={() => openLink(CONNECTED_APPS)}>
        {CONNECTED_APPS}
      </TapArea>
      <p>{lookupText("backupCannotFetchGoogleAfterLink")}</p>
      {message && <p className={styles.small}>{message}</p>}
    </div>
  );
}

export async function showGoogleFetchError(): Promise<void> {
  await showMessageDialog("", {
    title: lookupText("ouch"),
    children: <GoogleFetchErrorPanel />,
    messageAlign: "start",
  });
}
