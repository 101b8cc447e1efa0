import { faTrashCan } from "@fortawesome/free-regular-svg-icons";
import { faEllipsisVertical } from "@fortawesome/free-solid-svg-icons";
import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { readStatusLabel } from "@/model/books/ReadStatus";
import { BookRepo } from "@/storage/books/BookRepo";
import { lookupText, translate } from "@/text/texts";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { useRecord } from "@/ui/useRecord";
import { confirmDeleteReading } from "../steps/confirmDeleteReading";
import { ReadingHistory } from "./ReadingHistory";
import { ReadingSummaryRows } from "./ReadingSummaryRows";

declare module "@/ui/navigation/screens" {
  interface Screens {
    read_timeline: { args: { book: BookEntry; reading: ReadRecordModel } };
  }
}

/** A reading that is under way or paused, more closely. */
export default function ReadingHistoryPage(opened: ScreenArgs<"read_timeline">) {
  const page = usePage<"read_timeline">();
  const book = useRecord(BookRepo, opened.book);
  const present = book.value.sameReading(opened.reading, opened.book.value);
  const reading = present ?? opened.reading.withoutNumber();

  async function showMenu(): Promise<void> {
    const isChosen = await showListPickerSheet({
      title: lookupText("selectTask"),
      options: [{ value: true, title: translate("books.readLog.delete.menu"), icon: faTrashCan }],
    });
    if (isChosen && (await confirmDeleteReading(book, reading))) page.close();
  }

  return (
    <AppScaffold
      title={readStatusLabel(reading.status)}
      subtitle={<bdi>{book.value.title}</bdi>}
      gap={24}
      actions={[{ icon: faEllipsisVertical, label: lookupText("selectTask"), onTap: showMenu }]}
    >
      <ReadingSummaryRows read={reading} />
      <ReadingHistory book={book} reading={reading} />
    </AppScaffold>
  );
}
