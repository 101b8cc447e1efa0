/*
 * Draws the reading timer of one book and turns taps into calls of its view model, which does the
 * counting and the storing. The view model calls back for two things: a countdown that has ended
 * is told in a dialog, and a reader who is done outside the app goes the same way as by the
 * button. That way leads through the save page and closes this one only if the session was saved.
 * Going back asks before it throws the time away.
 */
import type { BookEntry } from "@/model/books/BookEntry";
import { addNote } from "@/notes/addNote";
import { DurationParts, formatDurationValue } from "@/text/durations";
import { lookupText, translate } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { TapArea } from "@/ui/buttons/TapArea";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { showConfirmDialog, showMessageDialog, tellIfFailing } from "@/ui/dialogs/dialogs";
import { pushPage } from "@/ui/navigation/navigator";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { useBackGuard, usePage } from "@/ui/navigation/useRoute";
import { askForNotifications } from "@/ui/notifications/askForNotifications";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { AssetIcon } from "@/ui/pictures/AssetIcon";
import { BookCoverImage } from "@/ui/pictures/BookCoverImage";
import { showDurationPickerSheet } from "@/ui/sheets/showDurationPickerSheet";
import { useViewModel } from "@/ui/useViewModel";
import { CutText } from "@/ui/words/CutText";
import { CountdownControl } from "./CountdownControl";
import { NotificationGuide } from "./NotificationGuide";
import { PlayButton } from "./PlayButton";
import styles from "./ReadTimerPage.module.css";
import { ReadTimerViewModel } from "./ReadTimerViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    /** Open it by `openReadTimer`: there is one timer for all books. */
    read_timer: { args: { book: BookEntry } };
  }
}

/** Times a session of reading. */
export default function ReadTimerPage({ book }: ScreenArgs<"read_timer">) {
  const page = usePage<"read_timer">();
  const [{ timer, seconds, secondsLeft }, viewModel] = useViewModel(
    () => new ReadTimerViewModel(book, { onCountdownEnd: tellCountdownEnd, onDone: finish }),
  );
  // The countdown is in milliseconds and secondsLeft in seconds, hence the factor in the share for
  // the play button: 450 seconds left of 600,000 milliseconds give 0.75.
  const { isPlaying, countdown } = timer;
  const { title, authors, image } = book.value;
  const time = formatDurationValue(seconds, "hms", true);

  // Pausing comes first: it brings the seconds up to date and stops the count while the question
  // is open. A reader who decides to stay finds the timer paused.
  useBackGuard(async () => {
    viewModel.pause();
    // Reads the view model's own state, as the seconds of the last drawing may be older than the
    // pause. Under one whole second there is nothing to ask about.
    if (viewModel.state.seconds > 0 && !(await confirmDiscarding())) return false;
    // Without this the stored timer would go on when the timer of this book is opened next.
    return tellIfFailing(() => viewModel.discard());
  });

  async function finish(): Promise<void> {
    // Carries the answer out of the callback. It stays false after an error or when the save page
    // closes with anything but true; this page then stays open with the timer paused.
    let isSaved = false;
    await tellIfFailing(async () => {
      isSaved = await viewModel.finish(
        async (session) => (await pushPage("read_session_save", { session })) === true,
      );
    });
    if (isSaved) page.close();
  }

  async function setCountdown(): Promise<void> {
    const duration = await showDurationPickerSheet({
      title: translate("readTimer.countdown.set.message"),
      initial: DurationParts.ofSeconds(0, "hm"),
    });
    // Leaves out a dismissed sheet and a chosen zero alike, so neither takes away a countdown that
    // is already set.
    if (!duration?.totalSeconds) return;
    viewModel.setCountdown(duration.totalSeconds);
    // Asked last, so the countdown is set whatever the answer is.
    await askForNotifications(translate("permission.notification.message"));
  }

  return (
    <AppScaffold gap={0} bottomSpace={0}>
      <div className={styles.page}>
        <div className={styles.face} data-playing={isPlaying || undefined}>
          <p className={styles.status} role="status">
            {translate(isPlaying ? "readTimer.reading" : "readTimer.waiting")}
          </p>
          <p
            className={styles.time}
            role="timer"
            dir="ltr"
            style={{ "--letters": time.length } as React.CSSProperties}
          >
            {time}
          </p>
          <PlayButton
            isPlaying={isPlaying}
            share={countdown > 0 ? (secondsLeft * 1000) / countdown : undefined}
            onTap={() => (isPlaying ? viewModel.pause() : viewModel.play())}
          />
          <CountdownControl
            secondsLeft={countdown > 0 ? secondsLeft : null}
            onSet={setCountdown}
            onRemove={() => viewModel.setCountdown(0)}
          />
        </div>
        <div className={styles.book}>
          <BookCoverImage path={image} width={40} radius={4} />
          <div className={styles.words}>
            <CutText as="h1" id={page.titleId} lines={2} className={styles.title}>
              {title}
            </CutText>
            {authors.length > 0 && (
              <CutText lines={1} className={styles.authors}>
                {authors.join(", ")}
              </CutText>
            )}
            <UnderlinedTextButton className={styles.notes} onTap={() => pushPage("book_note_list", { book })}>
              {translate("notes.list")}
            </UnderlinedTextButton>
          </div>
          <TapArea
            className={styles.note}
            title={translate("notes.add")}
            aria-label={translate("notes.add")}
            onTap={() => addNote(book)}
          >
            <AssetIcon path="images/icon_svg/note_add.svg" size={28} color="var(--text)" />
          </TapArea>
        </div>
        <NotificationGuide isShown={isPlaying} />
        <div className={styles.done}>
          <FilledButton label={lookupText("done")} isDisabled={seconds < 1} onTap={finish} />
        </div>
      </div>
    </AppScaffold>
  );
}

async function confirmDiscarding(): Promise<boolean> {
  const answer = await showConfirmDialog({
    title: lookupText("hey"),
    message: translate("readTimer.confirmToNotSave"),
    dismissText: lookupText("noWaitAMinute"),
  });
  // Any answer but ok keeps the session.
  return answer === "ok";
}

/**
 * Gets the full length of the countdown, not the time read: after one of ten minutes it is 600.
 */
function tellCountdownEnd(seconds: number): void {
  showMessageDialog(`${formatDurationValue(seconds, "hms", true)}\n${translate("readTimer.countdown.end")}`);
}
