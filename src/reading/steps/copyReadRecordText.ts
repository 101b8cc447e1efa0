import type { BookModel } from "@/model/books/BookModel";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { locate } from "@/platform/locator";
import { copyText } from "@/platform/share";
import { SettingsBloc } from "@/state/SettingsBloc";
import { formatDateRange } from "@/text/dates";
import { lookupText } from "@/text/texts";
import { tellIfFailing } from "@/ui/dialogs/dialogs";
import { showSnackMessage } from "@/ui/messages/showSnackMessage";

interface ReadRecord {
  book: BookModel;
  reading: ReadRecordModel;
  star: number;
  comment: string;
}

/** Puts a finished reading on the clipboard, as text. */
export async function copyReadRecordText(record: ReadRecord): Promise<void> {
  const text = buildReadRecordText(record, locate(SettingsBloc).settings.dateFormat);
  const isCopied = await tellIfFailing(() => copyText(text));
  if (isCopied) showSnackMessage(lookupText("copied"));
}

export function buildReadRecordText(
  { book, reading, star, comment }: ReadRecord,
  datePattern: string,
): string {
  const words = comment.trim() === "" ? "" : `${comment}\n\n`;
  const dates = formatDateRange(reading.start, reading.end, datePattern);
  return `${words}# ${book.title}\n# ${dates}\n# ${star.toFixed(1)} / 5.0`;
}
