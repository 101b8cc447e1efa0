import { translate } from "@/text/texts";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import { ReadSessionSettingsPanel } from "../session/showReadSessionSettings";

declare module "@/ui/navigation/screens" {
  interface Screens {
    read_session_setting: object;
  }
}

export default function ReadSessionSettingPage() {
  return (
    <SettingsPage
      title={translate("readSession.setting.title")}
      subtitle={translate("readSession.setting.desc")}
    >
      <ReadSessionSettingsPanel />
    </SettingsPage>
  );
}
