import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { SettingsTile } from "@/ui/choices/SettingsTile";
import { pushPage } from "@/ui/navigation/navigator";
import type { ScreenArgs, ScreenName } from "@/ui/navigation/screens";

// biome-ignore lint/complexity/noBannedTypes: a screen that can be opened without arguments
type PlainScreen = { [N in ScreenName]: {} extends ScreenArgs<N> ? N : never }[ScreenName];

interface PageRowProps {
  title: TextKey;
  subtitle?: string;
  icon: IconDefinition;
  page: PlainScreen;
}

/** Leads to a page of settings. */
export function PageRow({ title, subtitle, icon, page }: PageRowProps) {
  return (
    <SettingsTile title={translate(title)} subtitle={subtitle} icon={icon} onTap={() => pushPage(page)} />
  );
}
