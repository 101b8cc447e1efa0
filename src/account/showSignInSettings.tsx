/*
 * Opens a sheet with the switch for the sign-in reminder, and stores each change as it is made.
 */
import { useState } from "react";
import { locate } from "@/platform/locator";
import { translate } from "@/text/texts";
import { SwitchRow } from "@/ui/choices/SwitchRow";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { showSettingsSheet } from "@/ui/settings/showSettingsSheet";
import { SignInRequestSetting } from "./SignInRequestSetting";

function ReminderSwitch({ isOnAtFirst }: { isOnAtFirst: boolean }) {
  const [isOn, setOn] = useState(isOnAtFirst);
  const toggle = (next: boolean) => {
    // The switch moves at once and doesn't wait for the storage.
    setOn(next);
    const setting = locate(SignInRequestSetting);
    // Switching on also clears earlier dismissals, so the reminder is due right away.
    void tellIfFailing(() => (next ? setting.enable() : setting.disable()));
  };
  return (
    <SwitchRow
      title={translate("signIn.settings.showSignInRequestPopup.title")}
      description={translate("signIn.settings.showSignInRequestPopup.desc")}
      value={isOn}
      onToggle={toggle}
    />
  );
}

export async function showSignInSettings(): Promise<void> {
  // Read before the sheet opens, because useState takes its first value only once.
  const isOn = await locate(SignInRequestSetting).isEnabled();
  await showSettingsSheet(translate("signIn.settings.title"), <ReminderSwitch isOnAtFirst={isOn} />);
}
