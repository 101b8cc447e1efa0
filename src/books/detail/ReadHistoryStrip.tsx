import type { ComponentType } from "react";
import type { BookModel } from "@/model/BookModel";
import type { ReadStatus } from "@/model/ReadStatus";
import type { SettingsModel } from "@/model/SettingsModel";
import styles from "./ReadHistoryStrip.module.css";
import { DoneReadCard, GiveUpReadCard, PausedReadCard, type ReadCardProps, ReadingCard } from "./readCards";

const cards: Partial<Record<ReadStatus, ComponentType<ReadCardProps>>> = {
  READING: ReadingCard,
  DONE: DoneReadCard,
  PAUSE: PausedReadCard,
  GIVE_UP: GiveUpReadCard,
};

/** The readings of a book side by side, the newest first. */
export function ReadHistoryStrip({ book, settings }: { book: BookModel; settings: SettingsModel }) {
  if (book.isNotStarted()) return null;
  return (
    <div className={styles.strip}>
      {book.reads.toReversed().map((read) => {
        const Card = cards[read.status];
        return Card && <Card key={read.nth} book={book} read={read} settings={settings} />;
      })}
    </div>
  );
}
