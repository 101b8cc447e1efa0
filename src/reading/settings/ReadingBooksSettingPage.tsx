import { formatProgressWithTotal } from "@/model/books/readingProgress";
import type { ReadingProgressDisplayMethod } from "@/model/settings/settingsOptions";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import { formatPageValue } from "@/text/progress";
import { translate } from "@/text/texts";
import { SegmentSelector } from "@/ui/choices/SegmentSelector";
import { TitledSection } from "@/ui/headers/TitledSection";
import { SettingsPage } from "@/ui/settings/SettingsPage";

declare module "@/ui/navigation/screens" {
  interface Screens {
    reading_books_setting: object;
  }
}

const METHODS: readonly ReadingProgressDisplayMethod[] = ["withTotalPage", "withPercent"];

const sample = (method: ReadingProgressDisplayMethod) =>
  `${formatPageValue(35)}${formatProgressWithTotal("PAGE", true, method, 35, 264)}`;

/** What stands beside the position in a book that is being read. */
export default function ReadingBooksSettingPage() {
  const { readingProgressDisplayMethod } = useSettings();
  const title = translate("bookSettings.readingBooks.progressDisplayMethod");
  return (
    <SettingsPage
      title={translate("bookSettings.readingBooks.title")}
      subtitle={translate("bookSettings.readingBooks.subtitle")}
    >
      <TitledSection title={title} padding={16}>
        <SegmentSelector
          label={title}
          options={METHODS.map(sample)}
          selectedIndex={METHODS.indexOf(readingProgressDisplayMethod)}
          onSelect={(index) =>
            locate(SettingsBloc).setUnsaved("readingProgressDisplayMethod", METHODS[index]!)
          }
        />
      </TitledSection>
    </SettingsPage>
  );
}
