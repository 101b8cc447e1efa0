import { AnimatedCoverPile } from "@/books/items/AnimatedCoverPile";
import { lookupText, translate } from "@/text/texts";
import { ProgressRingView } from "@/ui/charts/ProgressRingView";
import { showConfirmDialog } from "@/ui/dialogs/dialogs";
import { CheckDot } from "@/ui/icons/CheckDot";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { useBackGuard } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { useViewModel } from "@/ui/useViewModel";
import styles from "./CoverRefetchPage.module.css";
import { CoverRefetchViewModel } from "./CoverRefetchViewModel";
import type { BookEntry, CoverRefetcher } from "./refetchCovers";

declare module "@/ui/navigation/screens" {
  interface Screens {
    cover_refetch: {
      args: { books: readonly BookEntry[]; refetcher: CoverRefetcher; onDone: () => unknown };
    };
  }
}

/** Shows how the covers of many books are looked for anew. */
export default function CoverRefetchPage({ books, refetcher, onDone }: ScreenArgs<"cover_refetch">) {
  const [state, viewModel] = useViewModel(() => new CoverRefetchViewModel(books, refetcher, onDone));
  const { processed, flying, landing } = state;
  const { isFinished } = viewModel;
  useBackGuard(isFinished ? undefined : confirmStopping);
  return (
    <AppScaffold title={translate("refetchBookImages.title")}>
      <div className={styles.content}>
        <AnimatedCoverPile className={styles.pile} arriving={flying} leaving={landing} />
        {isFinished ? (
          <CheckDot size={72} isMarked />
        ) : (
          <ProgressRingView
            progress={processed / books.length}
            size={72}
            progressColor="var(--primary-text)"
          />
        )}
        <p role="status">
          {isFinished
            ? translate("refetchBookImages.done")
            : translate("refetchBookImages.ing", { current: processed, total: books.length })}
        </p>
      </div>
    </AppScaffold>
  );
}

async function confirmStopping(): Promise<boolean> {
  const answer = await showConfirmDialog({
    title: lookupText("hey"),
    message: translate("refetchBookImages.modal.cancelToRefetch"),
    dismissText: lookupText("noWaitAMinute"),
  });
  return answer === "ok";
}
