import { faFileExport } from "@fortawesome/free-solid-svg-icons";
import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { translate } from "@/text/texts";
import { IconTextButton } from "@/ui/buttons/IconTextButton";
import { NoteSortSelector } from "@/ui/choices/NoteSortSelector";
import { OptionTileList } from "@/ui/choices/OptionTileList";
import { smiling } from "@/ui/choices/SwitchRow";
import { SwitchTile } from "@/ui/choices/SwitchTile";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import { Icon } from "@/ui/icons/Icon";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { WarningBanner } from "@/ui/rows/WarningBanner";
import { useViewModel } from "@/ui/useViewModel";
import styles from "./BookExportPage.module.css";
import { BookExportViewModel } from "./BookExportViewModel";
import { exportFileFormats } from "./exportOptions";

interface BookExportArgs {
  /** The whole shelf when not given. */
  books?: readonly KeyedRecord<string, BookModel>[];
}

declare module "@/ui/navigation/screens" {
  interface Screens {
    export: { args: BookExportArgs };
  }
}

const NOTE_ORDERS = ["CREATED_AT_DESC", "CREATED_AT_ASC", "PAGE_DESC", "PAGE_ASC"];
const NOTE_PARTS = ["containsNoteItemPage", "containsNoteItemDate", "containsNoteItemType"] as const;

/** Lets the reader take his books along, as a table or as text. */
export default function BookExportPage({ books }: BookExportArgs) {
  const page = usePage<"export">();
  const [{ options }, viewModel] = useViewModel(() => new BookExportViewModel(books));

  async function run(): Promise<void> {
    const isTaken = await viewModel.export();
    page.close();
    if (isTaken === false)
      showMessageDialog(translate("export.failed"), { title: translate("export.title") });
  }

  if (!options) return <AppScaffold title={translate("export.title")}>{null}</AppScaffold>;
  const formats = exportFileFormats.filter((format) => format !== "db" || viewModel.isDatabaseOffered);
  return (
    <AppScaffold title={translate("export.title")} subtitle={translate("export.fileFormat.title")}>
      <div className={styles.column}>
        <OptionTileList
          label={translate("export.fileFormat.title")}
          options={formats.map((format) => translate(`export.fileFormat.${format}`))}
          selectedIndex={formats.indexOf(options.fileFormat)}
          onSelect={(index) => viewModel.change({ fileFormat: formats[index]! })}
        />
        {options.fileFormat !== "db" && (
          <>
            {viewModel.isDatabaseOffered && (
              <WarningBanner
                text={translate("export.fileFormat.warning", [translate("export.fileFormat.db")])}
              />
            )}
            <div>
              <SwitchTile
                {...smiling}
                title={translate("export.containsNoteList")}
                value={options.containsNoteList}
                onToggle={(containsNoteList) => viewModel.change({ containsNoteList })}
              />
              {options.containsNoteList &&
                NOTE_PARTS.map((part) => (
                  <SwitchTile
                    {...smiling}
                    key={part}
                    className={styles.notePart}
                    title={translate(`export.${part}`)}
                    value={options[part]}
                    onToggle={(isOn) => viewModel.change({ [part]: isOn })}
                  />
                ))}
            </div>
            {options.containsNoteList && (
              <NoteSortSelector
                sortKeys={NOTE_ORDERS}
                selectedKey={options.noteSortType}
                onChange={(noteSortType) => viewModel.change({ noteSortType })}
              />
            )}
          </>
        )}
        <IconTextButton
          icon={<Icon icon={faFileExport} size={24} />}
          label={translate("export.title")}
          onTap={run}
        />
      </div>
    </AppScaffold>
  );
}
