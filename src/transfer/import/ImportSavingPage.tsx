/*
 * Shows an import while it runs: a count and a bar in the header, the latest books as a small pile
 * of cards, then the search for covers and a card that opens the saved books. The page stores
 * nothing itself; it makes a view model from the task it is given and draws that model's state.
 */
import { faThumbsUp } from "@fortawesome/free-solid-svg-icons";
import type { BookModel } from "@/model/books/BookModel";
import type { KeyedRecord } from "@/model/KeyedRecord";
import { formatNumberGrouped } from "@/text/numbers";
import { translate, translateCount } from "@/text/texts";
import { CardBox } from "@/ui/cards/CardBox";
import { Icon } from "@/ui/icons/Icon";
import { SmallSpinner } from "@/ui/loading/spinners";
import { AnimatedProgressBar } from "@/ui/motion/AnimatedProgressBar";
import { pushPage } from "@/ui/navigation/navigator";
import { useBackGuard } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { BookCard } from "@/ui/rows/BookCard";
import { WarningBanner } from "@/ui/rows/WarningBanner";
import { useViewModel } from "@/ui/useViewModel";
import { confirmNotToImport } from "./confirmNotToImport";
import styles from "./ImportSavingPage.module.css";
import { ImportSavingViewModel, type ImportTask } from "./ImportSavingViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    import_saving: { args: { task: ImportTask } };
  }
}

/** How many cards of saved books lie on the pile. */
const PILE = 3;

/** Shows how the books of a file come to the shelf. */
export default function ImportSavingPage({ task }: { task: ImportTask }) {
  const [state, viewModel] = useViewModel(() => new ImportSavingViewModel(task));
  const { total, results, shownCount, shown, unreadableRows, failure, isSaving, coverless } = state;
  // Complete alone does not mean that all went well. With a failure the header keeps the count
  // instead of saying that it is done, while the card that leads to the saved books needs only one
  // result.
  const { isComplete } = viewModel;
  // Leaving is asked about only while books are being saved; after that no guard is passed.
  useBackGuard(isSaving ? confirmNotToImport : undefined);
  // A card in the pile is keyed by its place in `shown`: of five books the last three have the
  // keys 2, 3 and 4, and when a sixth comes they are 3, 4 and 5, so React keeps two cards and adds
  // one. The book's own key would not do, as one book can come twice. An empty total leaves the
  // bar at 0 instead of dividing by it.
  return (
    <AppScaffold
      title={translate(task.source.title)}
      header={
        <div className={styles.progress}>
          <p className={styles.count} aria-live="polite">
            {isComplete && !failure
              ? translate("import.saveDone")
              : translate("import.saving", [shownCount, total].map(formatNumberGrouped))}
            {!isComplete && <SmallSpinner />}
          </p>
          <AnimatedProgressBar value={total > 0 ? shownCount / total : 0} duration={1000} height={8} />
        </div>
      }
    >
      {failure && <WarningBanner text={failure} />}
      {unreadableRows > 0 && <WarningBanner text={translateCount("import.unreadableRows", unreadableRows)} />}
      <div className={styles.pile}>
        {shown.slice(-PILE).map((book, index) => (
          <PiledBook key={String(Math.max(0, shown.length - PILE) + index)} book={book} />
        ))}
      </div>
      {isComplete && coverless > 0 && (
        <p className={styles.covers}>
          {translate(
            "import.autoSearch.progress",
            [state.coversLookedFor, coverless].map(formatNumberGrouped),
          )}
          <SmallSpinner />
        </p>
      )}
      {isComplete && results.length > 0 && (
        <CardBox className={styles.success} radius={16} onTap={() => showSavedBooks(results)}>
          <Icon className={styles.thumb} icon={faThumbsUp} size={48} />
          <strong>{translate("import.success.title")}</strong>
          {translate("import.success.message")}
        </CardBox>
      )}
    </AppScaffold>
  );
}

function PiledBook({ book }: { book: KeyedRecord<string, BookModel> }) {
  return (
    <div className={styles.book}>
      <BookCard book={book} reading={book.value.latestRead()} showsStatus showsStar showsCreators />
    </div>
  );
}

/**
 * Two rows of a file can end up in the same book, so its key may be there twice. The set keeps the
 * first of each in order: a, b, a becomes a, b.
 */
function showSavedBooks(results: readonly KeyedRecord<string, BookModel>[]): void {
  pushPage("book_save_result", { bookKeys: [...new Set(results.map(({ key }) => key))] });
}
