import { makeAndHandOver } from "@/ui/dialogs/handOverFile";

/** Hands a backup to the reader as a file of his own. */
export async function shareBackup(name: string, fetch: () => Promise<Blob>): Promise<void> {
  await makeAndHandOver(async () => {
    const file = new File([await fetch()], `${name}.verolind`, { type: "application/octet-stream" });
    return { file, title: `${name} ${new Date().toLocaleString()}` };
  });
}

/** "verolind.zip" without what follows its first dot. */
export function backupDisplayName(fileName: string): string {
  return fileName.split(".")[0]!;
}
