import type { BookModel } from "@/model/BookModel";
import type { SettingsModel } from "@/model/SettingsModel";
import { useLongPress } from "@/ui/buttons/useLongPress";
import { Icon } from "@/ui/icons/Icon";
import { pushPage } from "@/ui/navigation/navigator";
import styles from "./BookInfoStrip.module.css";
import { bookInfoIcons, bookInfoOf } from "./bookInfo";

interface BookInfoStripProps {
  book: BookModel;
  settings: SettingsModel;
}

/** The facts about a book side by side, in the reader's order. A long press leads to where it is changed. */
export function BookInfoStrip({ book, settings }: BookInfoStripProps) {
  const longPress = useLongPress(() => pushPage("BookInfoOrderPage", { book }));
  const infos = settings.bookInfoOrder.flatMap((row) =>
    bookInfoOf(row, book, settings.dateFormat).map((info) => ({ ...info, icon: bookInfoIcons[row] })),
  );
  return (
    <dl className={styles.strip} {...longPress}>
      {infos.map(({ label, value, color, icon }) => (
        <div key={label} className={styles.cell}>
          <dt className={styles.label}>
            <Icon icon={icon} size={12} />
            {label}
          </dt>
          <dd className={styles.value} style={{ color }}>
            <bdi>{value}</bdi>
          </dd>
        </div>
      ))}
    </dl>
  );
}
