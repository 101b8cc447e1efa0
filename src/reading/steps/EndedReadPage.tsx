import { faCopy, faTrashCan } from "@fortawesome/free-regular-svg-icons";
import { faEllipsisVertical } from "@fortawesome/free-solid-svg-icons";
import type { BookEntry } from "@/model/books/BookEntry";
import type { ReadRecordModel } from "@/model/books/ReadRecordModel";
import { readStatusLabel } from "@/model/books/ReadStatus";
import { useSettings } from "@/state/useSettings";
import { formatProgressValue } from "@/text/progress";
import type { TextKey } from "@/text/textKeys";
import { lookupText, translate } from "@/text/texts";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import { useLeavingQuestion } from "@/ui/dialogs/useLeavingQuestion";
import { StarRatingSection } from "@/ui/fields/StarRatingSection";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { saveAction } from "@/ui/page/saveAction";
import { BookCard } from "@/ui/rows/BookCard";
import { DateRangeText } from "@/ui/rows/DateRangeText";
import { showListPickerSheet } from "@/ui/sheets/showListPickerSheet";
import { useViewModel } from "@/ui/useViewModel";
import { ReadingHistory } from "../history/ReadingHistory";
import { ReadingSummaryRows } from "../history/ReadingSummaryRows";
import { confirmDeleteReading } from "./confirmDeleteReading";
import { copyReadRecordText } from "./copyReadRecordText";
import styles from "./EndedReadPage.module.css";
import { EndedReadViewModel, type ReadingEndStatus } from "./EndedReadViewModel";
import { showLoadingWhileReadingChanges } from "./showLoadingWhileReadingChanges";

interface EndedReadArgs {
  title?: string;
  book: BookEntry;
  reading: ReadRecordModel;
  /** The reading ends now, with this page; otherwise an earlier end is edited. */
  isNewlyDone?: boolean;
}

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_read_complete_edit: { args: EndedReadArgs };
    book_give_up_input: { args: EndedReadArgs };
  }
}

/** A book that was read to its end. */
export function ReadDonePage(args: ScreenArgs<"book_read_complete_edit">) {
  return <EndedReadPage {...args} status="DONE" />;
}

/** A book that was given up. */
export function GiveUpPage(args: ScreenArgs<"book_give_up_input">) {
  return <EndedReadPage {...args} status="GIVE_UP" />;
}

const texts: Record<ReadingEndStatus, { title: TextKey; comment: TextKey }> = {
  DONE: { title: "books.readCompleteTitle", comment: "books.bookComment" },
  GIVE_UP: { title: "books.readGiveUpTitle", comment: "books.readGiveUpComment" },
};

function EndedReadPage(props: EndedReadArgs & { status: ReadingEndStatus }) {
  const { status, isNewlyDone = false } = props;
  const page = usePage();
  const { dateFormat, percentWithDecimalPoints } = useSettings();
  const [state, viewModel] = useViewModel(
    () => new EndedReadViewModel(props.book, props.reading, status, isNewlyDone),
  );
  const { book, reading } = state;
  const { star, comment, hasEnded } = viewModel;
  useLeavingQuestion(viewModel.hasEntries);
  const title = hasEnded ? (props.title ?? translate(texts[status].title)) : readStatusLabel(reading.status);

  async function save(): Promise<void> {
    (document.activeElement as HTMLElement | null)?.blur();
    if (!viewModel.hasChanges) return page.close();
    const isSaved = await showLoadingWhileReadingChanges(() => viewModel.save());
    if (isSaved) page.close();
    if (isSaved === false) showMessageDialog(translate("books.reading.gone"));
  }

  async function showMenu(): Promise<void> {
    const copy = () => copyReadRecordText({ book: book.value, reading, star, comment });
    const remove = async () => {
      if (await confirmDeleteReading(book, reading)) page.close();
    };
    const options = [
      { value: copy, title: lookupText("copy"), icon: faCopy },
      { value: remove, title: translate("books.readLog.delete.menu"), icon: faTrashCan },
    ];
    const task = await showListPickerSheet({
      title: lookupText("selectTask"),
      options: status === "DONE" ? options : options.slice(1),
    });
    await task?.();
  }

  const position = isNewlyDone ? book.value.curPage : reading.page;
  const menuAction = { icon: faEllipsisVertical, label: lookupText("selectTask"), onTap: showMenu };
  return (
    <AppScaffold
      title={title}
      subtitle={
        status === "GIVE_UP" &&
        translate("page.readPageDesc", [
          formatProgressValue(reading.pageType, position, percentWithDecimalPoints),
        ])
      }
      actions={isNewlyDone ? [saveAction(save)] : [menuAction, saveAction(save)]}
    >
      <BookCard book={book} showsCreators className={styles.book}>
        <DateRangeText start={reading.start} end={viewModel.end} pattern={dateFormat} />
      </BookCard>
      {hasEnded && (
        <StarRatingSection
          stars={star}
          onStarsChange={(stars) => viewModel.setStar(stars)}
          label={translate(texts[status].comment)}
          comment={comment}
          onCommentChange={(text) => viewModel.setComment(text)}
          onCommentFocus={(isFocused) => viewModel.setEditingComment(isFocused)}
        />
      )}
      {!state.editingComment && (
        <div className={styles.details}>
          <ReadingSummaryRows read={reading} />
          {!isNewlyDone && <ReadingHistory book={book} reading={reading} />}
        </div>
      )}
    </AppScaffold>
  );
}
