import type { ComponentType } from "react";
import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadStatus } from "@/model/books/ReadStatus";
import type { SettingsModel } from "@/model/settings/SettingsModel";
import styles from "./ReadHistoryStrip.module.css";
import {
  DoneReadCard,
  GiveUpReadCard,
  PausedReadCard,
  type ReadCardProps,
  ReadingCard,
  StartReadCard,
} from "./readCards";

const cards: Partial<Record<ReadStatus, ComponentType<ReadCardProps>>> = {
  READING: ReadingCard,
  DONE: DoneReadCard,
  PAUSE: PausedReadCard,
  GIVE_UP: GiveUpReadCard,
};

interface ReadHistoryStripProps {
  book: BookEntry;
  settings: SettingsModel;
}

/**
 * The readings of a book side by side: the one that goes on, then the newest first. Before them is the next one, unless one is
 * under way.
 */
export function ReadHistoryStrip({ book, settings }: ReadHistoryStripProps) {
  const { reads, statusList } = book.value;
  const latest = book.value.latestRead();
  const others = reads.filter((read) => read !== latest).toReversed();
  const isUnderWay = statusList.includes("READING") || statusList.includes("PAUSE");
  return (
    <div className={styles.strip}>
      {!isUnderWay && <StartReadCard book={book} />}
      {[latest, ...others].map((read) => {
        const Card = read && cards[read.status];
        return Card && <Card key={read.nth} book={book} read={read} settings={settings} />;
      })}
    </div>
  );
}
