import { useEffect, useRef } from "react";
import { AssetIcon } from "@/ui/pictures/AssetIcon";
import { flySparks } from "./flySparks";
import styles from "./StreakFire.module.css";

/** A flame that lights up, and throws sparks for as long as it is shown. */
export function StreakFire() {
  const sparks = useRef<HTMLSpanElement>(null);
  useEffect(() => flySparks([...sparks.current!.children] as HTMLElement[]), []);
  return (
    <div className={styles.fire} aria-hidden="true">
      <span className={styles.ground} />
      <AssetIcon
        className={styles.outer}
        path="images/icon_svg/fire-out.svg"
        size={100}
        color="currentColor"
      />
      <AssetIcon className={styles.inner} path="images/icon_svg/fire-in.svg" size={50} color="currentColor" />
      <span ref={sparks} className={styles.sparks}>
        <span className={styles.spark} />
        <span className={styles.spark} />
        <span className={styles.spark} />
      </span>
    </div>
  );
}
