import { AnimatedCoverPile } from "@/books/items/AnimatedCoverPile";
import type { ReuploadDbResult } from "@/storage/sync/InitialSyncResultRepo";
import { translate } from "@/text/texts";
import { ProgressRingView } from "@/ui/charts/ProgressRingView";
import { CheckDot } from "@/ui/icons/CheckDot";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { useBackGuard, usePage } from "@/ui/navigation/useRoute";
import { useViewModel } from "@/ui/useViewModel";
import styles from "./ReuploadDbPage.module.css";
import { ReuploadDbViewModel } from "./ReuploadDbViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    sync_reupload: { args: { result: ReuploadDbResult } };
  }
}

/** Shows how the whole library goes to the account, and closes by itself. */
export default function ReuploadDbPage({ result }: ScreenArgs<"sync_reupload">) {
  const page = usePage<"sync_reupload">();
  const [state, viewModel] = useViewModel(() => new ReuploadDbViewModel(result, () => page.close()));
  const { visible, progress, message, hasBooks, rising, leaving } = state;
  useBackGuard(() => viewModel.isOver);
  return (
    <div className={styles.page}>
      <div className={styles.column} data-visible={visible}>
        <div className={styles.ring}>
          <ProgressRingView
            progress={progress}
            size={160}
            duration={1000}
            textColor="transparent"
            trackColor="color-mix(in srgb, var(--primary-text) 10%, transparent)"
            progressColor="var(--primary-text)"
          />
          <AnimatedCoverPile className={styles.covers} arriving={rising} leaving={leaving} />
          {hasBooks && progress >= 1 && (
            <div className={styles.done}>
              <CheckDot size={64} isMarked />
            </div>
          )}
        </div>
        <p className={styles.explanation}>{translate("sync.reuploadDb.process.desc")}</p>
        <p role="status">{message && translate(`sync.reuploadDb.process.${message}`)}</p>
      </div>
    </div>
  );
}
