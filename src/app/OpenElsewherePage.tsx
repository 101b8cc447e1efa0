import { translate } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { AppLogo } from "@/ui/pictures/AppLogo";
import styles from "./OpenElsewherePage.module.css";

/** The shelf is open in one tab at a time. This is what the others show. */
export function OpenElsewherePage({ onTakeOver }: { onTakeOver: () => void }) {
  return (
    <main className={styles.page}>
      <AppLogo size={160} />
      <h1 className={styles.title}>{translate("openElsewhere.title")}</h1>
      <p className={styles.text}>{translate("openElsewhere.message")}</p>
      <FilledButton label={translate("openElsewhere.takeOver")} onTap={onTakeOver} />
    </main>
  );
}
