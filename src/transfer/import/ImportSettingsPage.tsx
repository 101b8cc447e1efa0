import {
  faBook,
  faBookBookmark,
  faBookOpen,
  faFileImport,
  faHeadphones,
  faMobileScreenButton,
  type IconDefinition,
} from "@fortawesome/free-solid-svg-icons";
import { useRef } from "react";
import { BOOK_TYPES, type BookType, bookTypeLabel } from "@/model/books/BookType";
import { type ReadStatus, readStatusLabel } from "@/model/books/ReadStatus";
import { localizedDateFormat } from "@/text/dates";
import { translate } from "@/text/texts";
import { IconTextButton } from "@/ui/buttons/IconTextButton";
import { FileCard } from "@/ui/cards/FileCard";
import { OptionCard } from "@/ui/cards/OptionCard";
import { ChoiceField } from "@/ui/choices/ChoiceField";
import { OptionTileList } from "@/ui/choices/OptionTileList";
import { SwitchTile } from "@/ui/choices/SwitchTile";
import { showLoadingWhile, showMessageDialog } from "@/ui/dialogs/dialogs";
import { makeAndHandOver } from "@/ui/dialogs/handOverFile";
import { StepSection } from "@/ui/headers/StepSection";
import { Icon } from "@/ui/icons/Icon";
import { readStatusIcon } from "@/ui/icons/readStatusIcon";
import { replacePage } from "@/ui/navigation/navigator";
import { untilUsable } from "@/ui/navigation/untilUsable";
import { useBackGuard, usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { useViewModel } from "@/ui/useViewModel";
import { confirmNotToImport } from "./confirmNotToImport";
import { duplicateImportOptions } from "./ImportBookSaver";
import { type ImportDateFormat, importDateFormats, importDatePatterns } from "./ImportDateFormat";
import styles from "./ImportSettingsPage.module.css";
import { ImportSettingsViewModel } from "./ImportSettingsViewModel";
import type { CsvImportSource } from "./sources/CsvImportSource";
import { WordCard } from "./WordCard";

declare module "@/ui/navigation/screens" {
  interface Screens {
    import_settings: { args: { source: CsvImportSource } };
  }
}

const STATUSES: readonly ReadStatus[] = ["NOT_STARTED", "READING", "DONE", "PAUSE", "GIVE_UP"];
const BOOK_TYPE_ICONS: Record<BookType, IconDefinition> = {
  paperBook: faBook,
  hardCover: faBookBookmark,
  pocketBook: faBookOpen,
  eBook: faMobileScreenButton,
  audioBook: faHeadphones,
};

/** Opens a file of another app, and asks what its words and dates mean. */
export default function ImportSettingsPage({ source }: { source: CsvImportSource }) {
  const page = usePage<"import_settings">();
  const [state, viewModel] = useViewModel(() => new ImportSettingsViewModel(source));
  const { table, covers, bookTypes, statuses, dateFormat, onDuplicate, searchesCovers } = state;
  const title = translate(source.title);
  const { openWord } = viewModel;
  const openCard = useRef<HTMLDivElement>(null);
  const refOf = (kind: string, word: string) =>
    openWord?.kind === kind && openWord.word === word ? openCard : undefined;
  useBackGuard(viewModel.isReady ? confirmNotToImport : undefined);

  async function openFile(): Promise<void> {
    const file = await viewModel.pickFile();
    await showLoadingWhile((tellShare) => viewModel.load(file, tellShare));
  }

  async function pickBookType(word: string): Promise<void> {
    const type = await showListPickerSheet({
      title: translate("import.mapBookType.mapTitle", [word]),
      selected: bookTypes.get(word) ?? undefined,
      options: BOOK_TYPES.map((value) => ({
        value,
        title: bookTypeLabel(value),
        icon: BOOK_TYPE_ICONS[value],
      })),
    });
    if (type) viewModel.mapBookType(word, type);
  }

  async function pickStatus(word: string): Promise<void> {
    const status = await showListPickerSheet({
      title: translate("import.mapBookStatus.mapTitle", [word]),
      selected: statuses.get(word) ?? undefined,
      options: STATUSES.map((value) => ({
        value,
        title: readStatusLabel(value),
        icon: readStatusIcon(value),
      })),
    });
    if (status) viewModel.mapStatus(word, status);
  }

  async function start(): Promise<void> {
    if (openWord) {
      const { kind, word } = openWord;
      await showMessageDialog(translate(`import.error.selectAll${kind}`), {
        title: translate(`import.map${kind}.mapTitle`, [word]),
      });
      const card = openCard.current;
      if (!card) return;
      card.scrollIntoView({ block: "center" });
      await untilUsable(card);
      card.focus({ preventScroll: true });
      return;
    }
    const meanings = { bookTypes, statuses, dateFormat: dateFormat ?? "slash_yyyyMMdd", covers };
    const task = { source, table: table!, meanings, onDuplicate, searchesCovers };
    replacePage(page, "import_saving", { task });
  }

  // This app knows its own words.
  const isAsked = ([word]: [string, unknown]) =>
    !source.isWorkbook || !(word in { ...source.bookTypes, ...source.statuses });
  const askedTypes = [...bookTypes].filter(isAsked);
  const askedStatuses = [...statuses].filter(isAsked);
  return (
    <AppScaffold title={title}>
      {source.sampleFile && (
        <StepSection title={translate("import.shareSample.title")}>
          <OptionCard
            title={translate("import.shareSample.download")}
            onTap={() => shareSample(source.sampleFile!)}
          />
        </StepSection>
      )}
      <StepSection
        title={source.fileTitle ? translate(source.fileTitle) : translate("import.selectFile.title", [title])}
      >
        <FileCard
          text={translate(source.isWorkbook ? "import.selectFile.excel" : "import.selectFile.csv")}
          fileName={table?.fileName}
          message={state.message}
          onTap={openFile}
        />
      </StepSection>
      {viewModel.isReady && (
        <>
          {askedTypes.length > 0 && (
            <StepSection title={translate("import.mapBookType.title")}>
              {askedTypes.map(([word, type]) => (
                <WordCard
                  key={word}
                  ref={refOf("BookType", word)}
                  word={word}
                  sourceTitle={title}
                  meaning={type ? bookTypeLabel(type) : undefined}
                  onTap={() => pickBookType(word)}
                />
              ))}
            </StepSection>
          )}
          {askedStatuses.length > 0 && (
            <StepSection title={translate("import.mapBookStatus.title")}>
              {askedStatuses.map(([word, status]) => (
                <WordCard
                  key={word}
                  ref={refOf("BookStatus", word)}
                  word={word}
                  sourceTitle={title}
                  meaning={status ? readStatusLabel(status) : undefined}
                  onTap={() => pickStatus(word)}
                />
              ))}
            </StepSection>
          )}
          {dateFormat && !source.isWorkbook && (
            <StepSection title={translate("import.dateFormat.title")}>
              <ChoiceField
                title={translate("import.dateFormat.label")}
                options={importDateFormats.map(importDateFormatLabel)}
                selectedIndex={importDateFormats.indexOf(dateFormat)}
                onSelect={(index) => viewModel.setDateFormat(importDateFormats[index]!)}
              />
            </StepSection>
          )}
          <StepSection title={translate("whenDuplicated.title")}>
            <OptionTileList
              label={translate("whenDuplicated.title")}
              options={duplicateImportOptions.map((option) => translate(`whenDuplicated.${option}`))}
              selectedIndex={duplicateImportOptions.indexOf(onDuplicate)}
              onSelect={(index) => viewModel.setDuplicateOption(duplicateImportOptions[index]!)}
            />
          </StepSection>
          <StepSection title={translate("import.autoSearch.title")}>
            <SwitchTile
              title={translate("import.autoSearch.image")}
              value={searchesCovers}
              onToggle={(isOn) => viewModel.setCoverSearch(isOn)}
            />
          </StepSection>
          <div className={styles.start}>
            <IconTextButton
              icon={<Icon icon={faFileImport} size={24} />}
              label={translate("import.title")}
              onTap={start}
            />
          </div>
        </>
      )}
    </AppScaffold>
  );
}

/** The 25th of January, so that day and month can be told apart. */
function importDateFormatLabel(format: ImportDateFormat): string {
  const pattern = importDatePatterns[format];
  return `${localizedDateFormat(pattern)(new Date(2025, 0, 25))} (${pattern})`;
}

async function shareSample(address: string): Promise<void> {
  await makeAndHandOver(async () => {
    const answer = await fetch(address);
    const file = new File([await answer.blob()], "sample.csv", { type: "text/csv" });
    return { file, title: file.name, text: translate("import.shareSample.title") };
  });
}
