import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { SettingsTile } from "@/ui/choices/SettingsTile";
import { pushPage } from "@/ui/navigation/navigator";
import type { ScreenArgs, ScreenName } from "@/ui/navigation/screens";

// biome-ignore lint/complexity/noBannedTypes: a screen that can be opened without arguments
type PlainScreen = { [N in ScreenName]: {} extends ScreenArgs<N> ? N : never }[ScreenName];

interface PageRowProps {
  /** The key of its text. */
  title: string;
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
