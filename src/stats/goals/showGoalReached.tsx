import { type ReactNode, useEffect, useState } from "react";
import type { BookReadEntry } from "@/model/stats/bookEntries";
import { translate } from "@/text/texts";
import { TapArea } from "@/ui/buttons/TapArea";
import { ProgressRingView } from "@/ui/charts/ProgressRingView";
import { showCongratsDialog } from "@/ui/dialogs/CongratsDialog";
import { pushPage } from "@/ui/navigation/navigator";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import { CoverImageView } from "@/ui/pictures/CoverImageView";
import { DailyBookStatCard } from "../day/DailyBookStatCard";
import { type GoalProgress, goalRatio } from "./GetDailyGoalProgressUseCase";
import styles from "./showGoalReached.module.css";

const RING_STARTS_AFTER = 1000;

/** Congratulates the reader on the goal of a day. */
export async function showDailyGoalReached(progress: GoalProgress): Promise<void> {
  await showCongratsDialog({
    title: translate("goal.congrats.daily.title"),
    message: translate("goal.congrats.daily.message"),
    children: <DailyGoalCongrats progress={progress} />,
  });
}

/** Congratulates the reader on the goal of a year. */
export async function showYearlyGoalReached(ratio: number, reads: readonly BookReadEntry[]): Promise<void> {
  await showCongratsDialog({
    title: translate("goal.congrats.yearly.title"),
    message: translate("goal.congrats.yearly.message"),
    children: (
      <Reached ratio={ratio}>
        <ul className={styles.covers}>
          {reads.map(({ book, read }) => (
            <li key={`${book.key} ${read.nth}`}>
              <TapArea
                aria-label={book.value.title}
                onTap={() => pushPage("book_detail", { bookKey: book.key })}
              >
                <BookCoverImage path={book.value.image} title={book.value.title} width={93} />
              </TapArea>
            </li>
          ))}
        </ul>
      </Reached>
    ),
  });
}

function DailyGoalCongrats({ progress }: { progress: GoalProgress }) {
  const [selected, select] = useState(0);
  const { stats } = progress;
  return (
    <Reached ratio={goalRatio(progress)}>
      {stats.length > 1 && (
        <ul className={styles.books}>
          {stats.map(({ book, read }, index) => (
            <li key={`${book.key} ${read.nth}`}>
              <TapArea
                className={styles.book}
                aria-label={book.value.title}
                aria-pressed={index === selected}
                onTap={() => select(index)}
              >
                <CoverImageView
                  path={book.value.image}
                  title={book.value.title}
                  width={32}
                  height={32}
                  radius={8}
                />
              </TapArea>
            </li>
          ))}
        </ul>
      )}
      {stats[selected] && <DailyBookStatCard stat={stats[selected]} noteCount={0} />}
    </Reached>
  );
}

/** The full ring, over what it was reached with. */
function Reached({ ratio, children }: { ratio: number; children: ReactNode }) {
  const [isStarted, setStarted] = useState(false);
  useEffect(() => {
    const timer = setTimeout(setStarted, RING_STARTS_AFTER, true);
    return () => clearTimeout(timer);
  }, []);
  return (
    <div className={styles.reached}>
      <div className={styles.ring}>
        <ProgressRingView
          progress={isStarted ? ratio : 0}
          size={140}
          trackWidth={4}
          progressWidth={12}
          duration={3000}
        />
      </div>
      {children}
    </div>
  );
}
