import { locate } from "@/platform/locator";
import { uniqueFileName } from "@/platform/uniqueFileName";
import { ViewModel } from "@/state/ViewModel";
import { localBackupFolder } from "@/storage/copies/localBackupFolders";
import { MakeLocalBackupUseCase } from "@/storage/copies/MakeLocalBackupUseCase";
import { type BackupMergeChoices, MergeBackupUseCase } from "@/storage/copies/MergeBackupUseCase";
import { type PickedBackup, pickBackupFile } from "../pickBackupFile";

export interface MergeArgs {
  /** What a backup is called that was chosen before, and how to get it. */
  name?: string;
  fetch?: () => Promise<Blob>;
}

interface MergeDatabaseState extends BackupMergeChoices, PickedBackup {}

/** What of another library comes to this one. */
export class MergeDatabaseViewModel extends ViewModel<MergeDatabaseState> {
  constructor(private readonly args: MergeArgs) {
    super({
      overwriteRecords: false,
      overwriteSettings: false,
      overwriteImages: false,
      file: null,
      message: "",
    });
  }

  get isReady(): boolean {
    return this.args.fetch !== undefined || this.state.file !== null;
  }

  async pickFile(): Promise<void> {
    this.setState(await pickBackupFile());
  }

  choose(choice: keyof BackupMergeChoices, overwrites: boolean): void {
    this.setState({ [choice]: overwrites });
  }

  /** Keeps the present data first. */
  async merge(tellShare: (share: number) => void): Promise<void> {
    const { file, message, ...choices } = this.state;
    const archive = file ?? (await this.args.fetch!());
    await locate(MakeLocalBackupUseCase).call(localBackupFolder, uniqueFileName("merge", "db"));
    await locate(MergeBackupUseCase).call(archive, choices, tellShare);
  }
}
