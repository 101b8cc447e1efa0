import { isOnIPhoneHomeScreen } from "./webKit";

/** What became of something that the reader wanted to hand on. */
export type ShareResult = "shared" | "saved" | "copied" | "dismissed";

/**
 * Hands files to the system's share sheet, or saves them on the device where the sheet doesn't take them. Answers with
 * nothing where neither can be: see `handOverFile`.
 */
export async function shareFiles(
  files: File[],
  words: { title?: string; text?: string } = {},
): Promise<ShareResult | undefined> {
  const result = await openShareSheet({ files, ...words });
  if (result || isOnIPhoneHomeScreen()) return result;
  for (const file of files) saveFile(file);
  return "saved";
}

/** Hands a text to the system's share sheet, or copies it where there is none. */
export async function shareText(text: string): Promise<ShareResult> {
  const result = await openShareSheet({ text });
  if (result) return result;
  await copyText(text);
  return "copied";
}

export function copyText(text: string): Promise<void> {
  return navigator.clipboard.writeText(text);
}

async function openShareSheet(content: ShareData): Promise<ShareResult | undefined> {
  // Where there is no other way, nobody but the sheet itself may say no.
  if (!isOnIPhoneHomeScreen() && !navigator.canShare?.(content)) return undefined;
  try {
    await navigator.share(content);
    return "shared";
  } catch (error) {
    const { name, message } = error as Error;
    // Else it was refused, as when the files took so long to make that the reader's tap no longer counts. Files that WebKit
    // can't read are an "Abort due to error while reading files".
    return name === "AbortError" && !message.includes("reading") ? "dismissed" : undefined;
  }
}

/** Puts a file among the downloads. */
export function saveFile(file: File): void {
  const link = document.createElement("a");
  link.href = URL.createObjectURL(file);
  link.download = file.name;
  link.click();
  setTimeout(() => URL.revokeObjectURL(link.href), 60_000);
}
