/*
 * Puts the settings panel of the book form on a settings page of its own; the panel takes no props
 * and so sees to its values itself.
 */
import { translate } from "@/text/texts";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import { BookInputSettingsPanel } from "../form/BookInputSettingsPanel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_input_screen_setting: object;
  }
}

export default function BookInputSettingPage() {
  return (
    <SettingsPage
      title={translate("books.input.setting.title")}
      subtitle={translate("books.input.setting.desc")}
    >
      <BookInputSettingsPanel />
    </SettingsPage>
  );
}
