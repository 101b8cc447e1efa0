import { PopButton } from "../buttons/PopButton";
import { usePage } from "../navigation/useRoute";
import styles from "./WebPageScreen.module.css";

interface WebPageScreenProps {
  title: string;
  address: string;
}

/** Shows a page of the web inside the app. Its scripts run, but reach nothing of the reader's. */
export default function WebPageScreen({ title, address }: WebPageScreenProps) {
  const page = usePage();
  return (
    <div className={styles.page}>
      <header className={styles.bar}>
        <PopButton color="black" background="white" />
        <h1 id={page.titleId} className={styles.title}>
          {title}
        </h1>
      </header>
      <iframe
        className={styles.web}
        title={title}
        src={address}
        sandbox="allow-scripts allow-forms allow-popups allow-popups-to-escape-sandbox"
        referrerPolicy="no-referrer"
      />
    </div>
  );
}
