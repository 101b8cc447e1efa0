import { numberFormatWithFallback } from "./numbers";

/** "512 Byte", "1.50 KB". */
export function formatByteSize(bytes: number): string {
  const power = Math.min(Math.floor(Math.log2(Math.max(bytes, 1)) / 10), 3);
  if (power === 0) return `${bytes} Byte`;
  return `${numberFormatWithFallback("#,##0.00").format(bytes / 1024 ** power)} ${["", "KB", "MB", "GB"][power]}`;
}
