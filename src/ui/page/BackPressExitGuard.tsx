import { useEffect, useState } from "react";
import { lookupText } from "@/text/texts";
import { useBackGuard } from "../navigation/useRoute";
import styles from "./BackPressExitGuard.module.css";

const WINDOW = 2000;

/** On the first page: the back key leaves the app only when it is pressed twice. */
export function BackPressExitGuard() {
  const [isArmed, setArmed] = useState(false);
  // While armed nothing holds the key back, so the phone closes the app by itself.
  useBackGuard(
    isArmed
      ? undefined
      : () => {
          setArmed(true);
          return false;
        },
  );
  useEffect(() => {
    if (!isArmed) return;
    const timer = setTimeout(() => setArmed(false), WINDOW);
    return () => clearTimeout(timer);
  }, [isArmed]);
  return (
    <div className={styles.place} role="status">
      {isArmed && <p className={styles.toast}>{lookupText("pressOnceMoreToExit")}</p>}
    </div>
  );
}
