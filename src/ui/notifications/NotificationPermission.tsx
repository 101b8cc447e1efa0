/*
 * Shows what stands between the reader and notifications: a way to the home screen page, a warning
 * after a refusal, or a tile that asks. Once permission is granted it renders nothing.
 */
import { faBell } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { NotificationService } from "@/platform/NotificationService";
import { isInIPhoneTab } from "@/platform/webKit";
import { CheckLock } from "@/state/CheckLock";
import { translate } from "@/text/texts";
import { SettingsTile } from "../choices/SettingsTile";
import { pushPage } from "../navigation/navigator";
import { WarningBanner } from "../rows/WarningBanner";

/** Stands above settings that need notifications, as long as the reader has not allowed them. */
export function NotificationPermission({ onAllowed }: { onAllowed: () => void }) {
  const [permission, setPermission] = useState(NotificationService.permission);
  if (permission === "granted") return null;
  // Comes before the check for a refusal, so in such a tab the home screen tile is shown even when
  // the permission is "denied".
  if (isInIPhoneTab()) {
    return (
      <SettingsTile
        title={translate("homeScreen.title")}
        subtitle={translate("notificationSettings.homeScreen")}
        icon={faBell}
        onTap={() => pushPage("home_screen")}
      />
    );
  }
  if (permission === "denied") return <WarningBanner text={translate("notificationSettings.refused")} />;

  async function ask(): Promise<void> {
    const isAllowed = await CheckLock.instance.suspendWhile(() => NotificationService.requestPermission());
    // Read anew from the service, since `isAllowed` alone does not tell a refusal from a question
    // left open. "granted" removes the tile.
    setPermission(NotificationService.permission);
    if (isAllowed) onAllowed();
  }
  return (
    <SettingsTile
      title={translate("notificationSettings.allow")}
      subtitle={translate("permission.notification.message")}
      icon={faBell}
      onTap={ask}
    />
  );
}
