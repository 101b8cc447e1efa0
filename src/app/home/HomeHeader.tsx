import { faSliders } from "@fortawesome/free-solid-svg-icons";
import { useSyncExternalStore } from "react";
import { locate } from "@/platform/locator";
import { UserBloc } from "@/state/UserBloc";
import { translate } from "@/text/texts";
import { SettingsSection } from "@/ui/headers/SettingsSection";
import { openHomeSettings } from "./HomeSettingsSheet";

const followUser = (watcher: () => void) => locate(UserBloc).stream.listen(watcher);
const nameOfUser = () => locate(UserBloc).user?.name;

export function HomeHeader({ isReading }: { isReading: boolean }) {
  const name = useSyncExternalStore(followUser, nameOfUser);
  return (
    <SettingsSection
      title={name ? translate("home.title.named", [name]) : translate("home.title.default")}
      message={translate(isReading ? "home.message.default" : "home.message.empty")}
      actions={[{ icon: faSliders, label: translate("home.setting.title"), onTap: openHomeSettings }]}
    />
  );
}
