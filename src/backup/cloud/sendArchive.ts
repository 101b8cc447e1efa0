import { locate } from "@/platform/locator";
import { ZipDataFolderUseCase } from "@/storage/copies/ZipDataFolderUseCase";
import { toBackupException } from "./BackupException";

type TellShare = (share: number) => void;

/** Packs all data and hands them to who sends them. Each is half of the work. */
export async function sendArchive(
  name: string,
  send: (archive: File, tellShare: TellShare) => Promise<void>,
  tellShare: TellShare,
  failureText?: string,
): Promise<void> {
  for (let tries = 1; ; tries++) {
    try {
      const archive = await locate(ZipDataFolderUseCase).call(name, {
        tellShare: (share) => tellShare(share / 2),
      });
      return await send(archive, (share) => tellShare(0.5 + share / 2));
    } catch (error) {
      // The reader goes on meanwhile. When he removes a picture, the archive can't be read any more.
      const isOutdated = (error as Error).name === "NotReadableError" && tries === 1;
      if (!isOutdated) throw toBackupException(error, failureText);
    }
  }
}
