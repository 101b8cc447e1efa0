/*
 * Turns the reader's chosen order of rows into a strip of labelled cells for one book. Each row
 * from the settings is put to bookInfoOf, and the facts that come back are given the icon of their
 * row and, for loans and purchases, the name of a log page. A cell with a log page becomes a tap
 * area that opens it, while the others hold plain text.
 */
import type { BookEntry } from "@/model/books/BookEntry";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import type { BookInfoRow } from "@/model/settings/settingsOptions";
import { TapArea } from "@/ui/buttons/TapArea";
import { useLongPress } from "@/ui/buttons/useLongPress";
import { Icon } from "@/ui/icons/Icon";
import { pushPage } from "@/ui/navigation/navigator";
import { scrollByKeyboard } from "@/ui/strips/scrollByKeyboard";
import { CutText } from "@/ui/words/CutText";
import styles from "./BookInfoStrip.module.css";
import { bookInfoIcons, bookInfoOf } from "./bookInfo";

interface BookInfoStripProps {
  book: BookEntry;
  settings: SettingsModel;
}

/** What is a list of its own, and opens it. */
const logs: Partial<Record<BookInfoRow, "book_rental_log" | "book_purchase_log">> = {
  rental: "book_rental_log",
  purchase: "book_purchase_log",
};

/** The facts about a book side by side, in the reader's order. A long press leads to where it is changed. */
export function BookInfoStrip({ book, settings }: BookInfoStripProps) {
  // The order page is handed the bare book, whereas the log pages below are handed the whole
  // entry.
  const longPress = useLongPress(() => pushPage("BookInfoOrderPage", { book: book.value }));
  // A row can give no fact, one or two, so flatMap drops the empty rows and puts both facts of a
  // timed book next to each other. The labels are the React keys below, so no two facts in a strip
  // may share one.
  const infos = settings.bookInfoOrder.flatMap((row) =>
    bookInfoOf(row, book.value, settings.dateFormat).map((info) => ({
      ...info,
      icon: bookInfoIcons[row],
      log: logs[row],
    })),
  );
  return (
    <dl ref={scrollByKeyboard} className={styles.strip} {...longPress}>
      {infos.map(({ label, value, color, icon, log }) => (
        <div key={label} className={styles.cell}>
          <dt className={styles.label}>
            <Icon icon={icon} size={12} />
            {label}
          </dt>
          <dd className={styles.value} style={{ color }}>
            {log ? (
              <TapArea
                className={styles.log}
                aria-label={`${label}: ${value}`}
                onTap={() => pushPage(log, { book })}
              >
                <CutText as="span" lines={3}>
                  {value}
                </CutText>
              </TapArea>
            ) : (
              <CutText as="span" lines={3}>
                {value}
              </CutText>
            )}
          </dd>
        </div>
      ))}
    </dl>
  );
}
