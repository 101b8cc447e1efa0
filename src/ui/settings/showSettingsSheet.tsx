import type { ReactNode } from "react";
import { showAppBottomSheet } from "../sheets/openSheet";
import styles from "./showSettingsSheet.module.css";
import { updateSettingFromScreen } from "./updateSettingFromScreen";

/** Shows settings over the page that they are about. Each change is seen at once, and stored when the sheet closes. */
export async function showSettingsSheet(title: string, rows: ReactNode): Promise<void> {
  await showAppBottomSheet(<div className={styles.rows}>{rows}</div>, { title, hasDivider: true });
  await updateSettingFromScreen();
}
