import { faFileImport } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import { locate } from "@/platform/locator";
import { uniqueFileName } from "@/platform/uniqueFileName";
import { CleanDataFolderUseCase } from "@/storage/copies/CleanDataFolderUseCase";
import { MakeLocalBackupUseCase } from "@/storage/copies/MakeLocalBackupUseCase";
import { translate } from "@/text/texts";
import { IconTextButton } from "@/ui/buttons/IconTextButton";
import { FileCard } from "@/ui/cards/FileCard";
import { StepSection } from "@/ui/headers/StepSection";
import { Icon } from "@/ui/icons/Icon";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { type PickedBackup, pickBackupFile } from "../pickBackupFile";
import { confirmForAccount, replaceData } from "../takeInData";
import { checkBackup } from "./checkBackup";
import styles from "./DatabaseImportPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    import_from_verolind: object;
  }
}

/** Puts a backup from the reader's files in the place of everything. */
export default function DatabaseImportPage() {
  const [{ file, message }, setPicked] = useState<PickedBackup>({ file: null, message: "" });
  return (
    <AppScaffold title={translate("import.from.verolind.title")}>
      <StepSection title={translate("import.from.verolind.subtitle")}>
        <FileCard
          text={translate("import.selectFile.database")}
          fileName={file?.name}
          message={message}
          onTap={async () => setPicked(await checkBackup(await pickBackupFile()))}
        />
      </StepSection>
      {file && (
        <div className={styles.start}>
          <IconTextButton
            icon={<Icon icon={faFileImport} size={24} />}
            label={translate("import.title")}
            onTap={() => importFile(file)}
          />
        </div>
      )}
    </AppScaffold>
  );
}

async function importFile(file: File): Promise<void> {
  if (!(await confirmForAccount("import.confirmOverwriteServer", "import.title"))) return;
  await replaceData((tellShare) => takeOver(file, tellShare), "import from verolind");
}

/** Keeps the present data first. */
async function takeOver(file: File, tellShare: (share: number) => void): Promise<void> {
  await locate(MakeLocalBackupUseCase).call("import_rollback_backup", uniqueFileName("backup", "db"));
  await locate(CleanDataFolderUseCase).call(file, tellShare);
}
