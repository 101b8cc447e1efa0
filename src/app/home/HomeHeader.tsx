import { faSliders } from "@fortawesome/free-solid-svg-icons";
import { openAccount } from "@/account/openAccount";
import { useUser } from "@/state/useUser";
import { translate } from "@/text/texts";
import { SettingsSection } from "@/ui/headers/SettingsSection";
import { openHomeSettings } from "./HomeSettingsSheet";

export function HomeHeader({ isReading }: { isReading: boolean }) {
  const user = useUser();
  const name = user?.name;
  return (
    <SettingsSection
      title={name ? translate("home.title.named", [name]) : translate("home.title.default")}
      message={translate(isReading ? "home.message.default" : "home.message.empty")}
      profile={{ name: name ?? "", image: user?.image ?? "", onTap: openAccount }}
      actions={[{ icon: faSliders, label: translate("home.setting.title"), onTap: openHomeSettings }]}
    />
  );
}
