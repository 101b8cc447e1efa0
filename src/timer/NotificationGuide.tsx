import { faChevronRight } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { NotificationService } from "@/platform/NotificationService";
import { CheckLock } from "@/state/CheckLock";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { Icon } from "@/ui/icons/Icon";
import styles from "./NotificationGuide.module.css";

/** Offers to show the timer outside the app, until the reader has decided on it. Its room stays, so that nothing jumps. */
export function NotificationGuide({ isShown }: { isShown: boolean }) {
  const [firstPermission] = useState(NotificationService.permission);
  const [permission, setPermission] = useState(firstPermission);
  if (firstPermission !== "default") return null;

  async function ask(): Promise<void> {
    await CheckLock.instance.suspendWhile(() => NotificationService.requestPermission());
    setPermission(NotificationService.permission);
  }
  return (
    <TapArea
      className={styles.guide}
      data-shown={(isShown && permission === "default") || undefined}
      onTap={ask}
    >
      {translate("readTimer.notificationGuide.message")}
      <Icon icon={faChevronRight} size={12} />
    </TapArea>
  );
}
