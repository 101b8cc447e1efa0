/** What became of something that the reader wanted to hand on. */
type ShareResult = "shared" | "saved" | "copied" | "dismissed";

/** Hands files to the system's share sheet, or saves them on the device where the sheet doesn't take them. */
export async function shareFiles(
  files: File[],
  words: { title?: string; text?: string } = {},
): Promise<ShareResult> {
  const result = await openShareSheet({ files, ...words });
  if (result) return result;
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
  if (!navigator.canShare?.(content)) return undefined;
  try {
    await navigator.share(content);
    return "shared";
  } catch (error) {
    // Else it was refused, as when the files took so long to make that the reader's tap no longer counts.
    return (error as Error).name === "AbortError" ? "dismissed" : undefined;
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
