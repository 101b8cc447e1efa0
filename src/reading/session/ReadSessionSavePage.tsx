import { faSliders } from "@fortawesome/free-solid-svg-icons";
import type { ReadStatus } from "@/model/books/ReadStatus";
import { readStatusLabel } from "@/model/books/ReadStatus";
import { formatProgressWithTotal } from "@/model/books/readingProgress";
import { useSettings } from "@/state/useSettings";
import { DurationParts, formatDurationValue } from "@/text/durations";
import { formatProgressValue } from "@/text/progress";
import type { TextKey } from "@/text/textKeys";
import { translate } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { ValueBox } from "@/ui/choices/ValueBox";
import { showConfirmDialog, showMessageDialog, tellIfFailing } from "@/ui/dialogs/dialogs";
import { useLeavingQuestion } from "@/ui/dialogs/useLeavingQuestion";
import { StarRatingSection } from "@/ui/fields/StarRatingSection";
import { readStatusIcon } from "@/ui/icons/readStatusIcon";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { saveAction } from "@/ui/page/saveAction";
import { DateTimeRow } from "@/ui/rows/DateTimeRow";
import { showDurationPickerSheet } from "@/ui/sheets/showDurationPickerSheet";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { useViewModel } from "@/ui/useViewModel";
import { tellOtherTime } from "../history/tellOtherTime";
import { showLoadingWhileReadingChanges } from "../steps/showLoadingWhileReadingChanges";
import { pickProgress } from "./pickProgress";
import styles from "./ReadSessionSavePage.module.css";
import { ReadSessionSaveViewModel } from "./ReadSessionSaveViewModel";
import type { ReadSessionState } from "./ReadSessionState";
import { showReadSessionSettings } from "./showReadSessionSettings";

declare module "@/ui/navigation/screens" {
  interface Screens {
    /** Closes with true once the session is saved. */
    read_session_save: { args: { session: ReadSessionState }; result: true };
  }
}

const STATUSES: ReadStatus[] = ["READING", "PAUSE", "GIVE_UP", "DONE"];

/** What was read, as the reader records it. */
export default function ReadSessionSavePage({ session }: ScreenArgs<"read_session_save">) {
  const page = usePage<"read_session_save">();
  const settings = useSettings();
  const [state, viewModel] = useViewModel(() => new ReadSessionSaveViewModel(session));
  const { reading, place, isStillReading } = viewModel;
  const { dateFormat, timeFormat24, percentWithDecimalPoints } = settings;
  // Times and positions are quickly chosen again, words are not.
  useLeavingQuestion(state.comment !== session.comment);

  async function save(): Promise<void> {
    const isSaved = await showLoadingWhileReadingChanges(() => viewModel.save());
    if (isSaved) page.close(true);
    if (isSaved !== false) return;
    if (state.editedEntry) {
      await showMessageDialog(translate("readSession.gone"));
      return;
    }
    await tellIfFailing(async () => {
      if (await offerLastReading(viewModel)) await save();
    });
  }

  function setSessionTime(wanted: Date): void {
    viewModel.setSessionTime(wanted);
    tellOtherTime(viewModel.state.sessionTime, wanted);
  }

  async function editTime(): Promise<void> {
    const initial = DurationParts.ofSeconds(state.seconds ?? 0, "hms");
    const time = await showDurationPickerSheet({ title: translate("readTimer.edit"), initial });
    if (time) viewModel.setSeconds(time.totalSeconds);
  }

  async function editPosition(): Promise<void> {
    const choice = await pickProgress({ ...place, page: state.page ?? 0 }, { choosesStatus: isStillReading });
    if (choice) viewModel.applyProgressChoice(choice);
  }

  async function editStatus(): Promise<void> {
    const status = await showListPickerSheet({
      title: translate("books.readStatus.title"),
      options: STATUSES.map((value) => ({
        value,
        title: readStatusLabel(value),
        icon: readStatusIcon(value),
      })),
      selected: state.status,
    });
    if (status) viewModel.setStatus(status);
  }

  const rating = (label: TextKey) => (
    <CardBox className={styles.rating} radius={16}>
      <StarRatingSection
        stars={state.star}
        onStarsChange={(star) => viewModel.setStar(star)}
        label={translate(label)}
        comment={state.comment}
        onCommentChange={(comment) => viewModel.setComment(comment)}
      />
    </CardBox>
  );
  const settingsAction = {
    icon: faSliders,
    label: translate("readSession.setting.title"),
    onTap: showReadSessionSettings,
  };
  return (
    <AppScaffold
      title={translate("readSession.title")}
      subtitle={translate("readSession.subtitle", [state.book.value.title])}
      actions={isStillReading ? [settingsAction, saveAction(save)] : [saveAction(save)]}
    >
      <div className={styles.rows}>
        <DateTimeRow
          value={state.sessionTime}
          datePattern={dateFormat}
          has24Hours={timeFormat24}
          first={reading?.start ? new Date(reading.start) : undefined}
          last={reading?.end ? new Date(reading.end) : undefined}
          onChange={setSessionTime}
        />
        {state.seconds !== null && (
          <ValueBox
            label={translate("readSession.readTime")}
            value={formatDurationValue(state.seconds, "hms", true)}
            onTap={editTime}
          />
        )}
        {state.page !== null && (
          <ValueBox
            label={translate("readSession.readPage")}
            value={
              formatProgressValue(place.pageType, state.page, percentWithDecimalPoints) +
              (place.totalPage > 0
                ? formatProgressWithTotal(
                    place.pageType,
                    percentWithDecimalPoints,
                    "withTotalPage",
                    state.page,
                    place.totalPage,
                  )
                : "")
            }
            onTap={editPosition}
          />
        )}
        {isStillReading && (
          <ValueBox
            label={translate("books.readStatus.title")}
            value={readStatusLabel(state.status)}
            onTap={editStatus}
          />
        )}
        {viewModel.finishesReading && rating("books.bookComment")}
        {isStillReading && state.status === "GIVE_UP" && rating("books.readGiveUpComment")}
      </div>
    </AppScaffold>
  );
}

/** The book was paused or finished while the reader was at it. Answers whether the session has a reading now. */
async function offerLastReading(viewModel: ReadSessionSaveViewModel): Promise<boolean> {
  const wanted = await showConfirmDialog({
    title: translate("readSession.notReading.title"),
    message: translate("readSession.notReading.message"),
    confirmText: translate("readSession.notReading.add"),
  });
  if (wanted !== "ok") return false;
  if (await viewModel.addToLastReading()) return true;
  await showMessageDialog(translate("readSession.noReading"));
  return false;
}
