import type { IconDefinition } from "@fortawesome/free-solid-svg-icons";
import type { TextKey } from "@/text/textKeys";
import { engineOfTexts, translate } from "@/text/texts";
import { SettingsTile } from "@/ui/choices/SettingsTile";
import { pushPage } from "@/ui/navigation/navigator";

interface WebPage {
  args: { title: string; address: string };
}

declare module "@/ui/navigation/screens" {
  interface Screens {
    "web_view_terms-of-use": WebPage;
    web_view_privacy: WebPage;
  }
}

interface WebPageRowProps {
  title: TextKey;
  icon: IconDefinition;
  page: "web_view_terms-of-use" | "web_view_privacy";
  /** Where there is none, there is no row. */
  addresses: { ko: string; en: string };
}

/** Leads to a page of the web, inside the app. */
export function WebPageRow({ title, icon, page, addresses }: WebPageRowProps) {
  const address = engineOfTexts.language === "ko" ? addresses.ko : addresses.en;
  if (!address) return null;
  const text = translate(title);
  return <SettingsTile title={text} icon={icon} onTap={() => pushPage(page, { title: text, address })} />;
}
