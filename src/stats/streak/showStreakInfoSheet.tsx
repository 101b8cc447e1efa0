import { translate } from "@/text/texts";
import { showAppBottomSheet } from "@/ui/sheets/openSheet";
import styles from "./showStreakInfoSheet.module.css";

/** Tells what a streak is made of. */
export async function showStreakInfoSheet(): Promise<void> {
  const info = (
    <div className={styles.info}>
      <p>{translate("streak.info.description")}</p>
      <ul>
        {([1, 2, 3] as const).map((number) => (
          <li key={number}>{translate(`streak.info.conditions.${number}`)}</li>
        ))}
      </ul>
    </div>
  );
  await showAppBottomSheet(info, { title: translate("streak.info.title") });
}
