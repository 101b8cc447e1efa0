import { useState } from "react";
import { forgetEntry } from "@/books/form/rememberEntries";
import { BOOK_TYPES, bookTypeLabel } from "@/model/books/BookType";
import { pageTypeLabel, pageTypesForBookType } from "@/model/books/PageType";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import type { SearchLanguage } from "@/model/settings/settingsOptions";
import { locate } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { useSettings } from "@/state/useSettings";
import type { TextKeyIn } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { SpinnerChoiceField } from "@/ui/choices/SpinnerChoiceField";
import { SwitchTile } from "@/ui/choices/SwitchTile";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { AutocompleteField } from "@/ui/fields/AutocompleteField";
import { TitledSection } from "@/ui/headers/TitledSection";
import { SettingsPage } from "@/ui/settings/SettingsPage";
import { setAdultFilter } from "../cover/offerAdultCovers";
import styles from "./BookSearchAndAddSettingPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_search_and_add_setting: object;
  }
}

type Title = TextKeyIn<"bookSettings.searchAndAdd">;
type Switchable = "autoTag" | "useAdultFilter" | "searchBookIncludeMyBooks";

const text = (title: Title) => translate(`bookSettings.searchAndAdd.${title}`);

const languages: Record<SearchLanguage, Title> = {
  en: "language.english",
  ko: "language.korean",
  es: "language.spanish",
  ja: "language.japanese",
  zh: "language.chinese",
  ru: "language.russian",
  de: "language.german",
  it: "language.italian",
  fr: "language.french",
  etc: "language.etc",
};

/** Where new books are looked for, and what they begin with. */
export default function BookSearchAndAddSettingPage() {
  const isKorean = useSettings().searchBookLanguage === "ko";
  return (
    <SettingsPage title={text("title")} subtitle={text("subtitle")}>
      <TitledSection title={text("section.search")}>
        <div className={styles.rows}>
          <Choice
            title="language.title"
            setting="searchBookLanguage"
            options={Object.keys(languages) as SearchLanguage[]}
            labelOf={(language) => text(languages[language])}
          />
          {isKorean && (
            <Choice
              title="defaultSearchType"
              setting="searchBookType"
              options={["paperBook", "eBook"]}
              labelOf={(type) => translate(`books.newSearch.type.${type}`)}
            />
          )}
        </div>
      </TitledSection>
      <TitledSection title={text("section.defaultValue")}>
        <div className={styles.rows}>
          <Choice
            title="defaultBookType"
            setting="defaultBookType"
            options={BOOK_TYPES}
            labelOf={bookTypeLabel}
          />
          <Choice
            title="defaultPageType"
            setting="defaultPageType"
            options={pageTypesForBookType("paperBook")}
            labelOf={pageTypeLabel}
          />
          <Choice
            title="eBookDefaultPageType"
            setting="pageTypeForEBook"
            options={pageTypesForBookType("eBook")}
            labelOf={pageTypeLabel}
          />
          <Choice
            title="audioBookDefaultPageType"
            setting="pageTypeForAudioBook"
            options={pageTypesForBookType("audioBook")}
            labelOf={pageTypeLabel}
          />
          <LanguageField />
        </div>
      </TitledSection>
      <TitledSection title={text("section.etc")}>
        <div>
          <Switch title="autoTags" setting="autoTag" />
          {isKorean && (
            <Switch
              title="useAdultFilter"
              setting="useAdultFilter"
              onToggle={(isOn) => void tellIfFailing(() => setAdultFilter(isOn))}
            />
          )}
          <Switch title="searchBookIncludeMyBooks" setting="searchBookIncludeMyBooks" />
        </div>
      </TitledSection>
    </SettingsPage>
  );
}

interface ChoiceProps<Name extends keyof SettingsModel> {
  title: Title;
  setting: Name;
  options: readonly SettingsModel[Name][];
  labelOf: (option: SettingsModel[Name]) => string;
}

function Choice<Name extends keyof SettingsModel>({ title, setting, options, labelOf }: ChoiceProps<Name>) {
  const selected = options.indexOf(useSettings()[setting]);
  return (
    <SpinnerChoiceField
      padding="8px 16px"
      radius={0}
      backgroundOpacity={0}
      title={text(title)}
      options={options.map(labelOf)}
      selectedIndex={selected}
      onSelect={(index) => locate(SettingsBloc).setUnsaved(setting, options[index]!)}
    />
  );
}

interface SwitchProps {
  title: Title;
  setting: Switchable;
  /** Where more than the setting changes. */
  onToggle?: (isOn: boolean) => void;
}

function Switch({ title, setting, onToggle }: SwitchProps) {
  const isOn = useSettings()[setting];
  return (
    <SwitchTile
      title={text(title)}
      value={isOn}
      onToggle={(value) => {
        if (onToggle) onToggle(value);
        else locate(SettingsBloc).setUnsaved(setting, value);
      }}
    />
  );
}

/** Keeps what is typed as it is: a blank at its end may be the one between two words. */
function LanguageField() {
  const { defaultLanguage, bookLanguageList } = useSettings();
  const [typed, setTyped] = useState(defaultLanguage);
  return (
    <div className={styles.language}>
      <AutocompleteField
        label={text("defaultLanguage")}
        value={typed}
        suggestions={bookLanguageList}
        onChange={(language) => {
          setTyped(language);
          locate(SettingsBloc).setUnsaved("defaultLanguage", language.trim());
        }}
        onDelete={(language) => forgetEntry("bookLanguageList", language)}
      />
    </div>
  );
}
