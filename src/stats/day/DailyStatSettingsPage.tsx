import { BOOK_TYPES, bookTypeLabel } from "@/model/books/BookType";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { translate } from "@/text/texts";
import { OptionChipGroup } from "@/ui/choices/OptionChipGroup";
import { SettingsPage } from "@/ui/settings/SettingsPage";

declare module "@/ui/navigation/screens" {
  interface Screens {
    daily_stat_setting: object;
  }
}

/** Which kinds of books count for days and daily goals. */
export default function DailyStatSettingsPage() {
  const { dailyStatBookTypes } = useSettings();
  const choose = (indexes: number[]) =>
    locate(SettingsBloc).setUnsaved(
      "dailyStatBookTypes",
      indexes.map((index) => BOOK_TYPES[index]!),
    );
  return (
    <SettingsPage
      title={translate("stat.daily.settings.title")}
      subtitle={translate("stat.daily.settings.selectBookTypes")}
    >
      <OptionChipGroup
        label={translate("stat.daily.settings.title")}
        options={BOOK_TYPES.map(bookTypeLabel)}
        selectedIndexes={dailyStatBookTypes.map((type) => BOOK_TYPES.indexOf(type))}
        onChange={choose}
      />
    </SettingsPage>
  );
}
