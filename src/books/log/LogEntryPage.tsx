import { type ReactNode, useRef } from "react";
import { confirmLeaving } from "@/ui/dialogs/confirmLeaving";
import { useBackGuard, usePage } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { saveAction } from "@/ui/page/saveAction";
import styles from "./LogEntryPage.module.css";

interface LogEntryPageProps {
  title: string;
  /** Whether there is something to lose. */
  hasChanges: boolean;
  /** The page closes once it is done, and stays when it answers `false`. */
  onSave: () => unknown;
  children: ReactNode;
}

/** The frame of the pages on which a purchase or a rental is entered. */
export function LogEntryPage({ title, hasChanges, onSave, children }: LogEntryPageProps) {
  const page = usePage();
  const isSaving = useRef(false);
  useBackGuard(hasChanges ? confirmLeaving : undefined);

  async function save(): Promise<void> {
    if (isSaving.current) return;
    isSaving.current = true;
    if ((await onSave()) === false) isSaving.current = false;
    else page.close();
  }

  return (
    <AppScaffold title={title} gap={24} actions={[saveAction(save)]}>
      <div className={styles.fields}>{children}</div>
    </AppScaffold>
  );
}
