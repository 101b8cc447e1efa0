import { translate } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { AppLogo } from "@/ui/pictures/AppLogo";
import styles from "./OpenElsewherePage.module.css";

interface OpenElsewherePageProps {
  /** The other tab was asked to step back, and did not: a phone may have put it to sleep. */
  isUnanswered: boolean;
  onTakeOver: () => void;
}

/** The shelf is open in one tab at a time. This is what the others show. */
export function OpenElsewherePage({ isUnanswered, onTakeOver }: OpenElsewherePageProps) {
  return (
    <main className={styles.page}>
      <AppLogo size={160} />
      <h1 className={styles.title}>{translate("openElsewhere.title")}</h1>
      <p className={styles.text}>
        {translate(isUnanswered ? "openElsewhere.unanswered" : "openElsewhere.message")}
      </p>
      <FilledButton label={translate("openElsewhere.takeOver")} onTap={onTakeOver} />
    </main>
  );
}
