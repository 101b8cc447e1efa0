import type { ReactNode } from "react";
import { useLeavingQuestion } from "@/ui/dialogs/useLeavingQuestion";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { saveAction } from "@/ui/page/saveAction";
import { useSaveAndClose } from "@/ui/page/useSaveAndClose";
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
  const saveAndClose = useSaveAndClose();
  useLeavingQuestion(hasChanges);
  return (
    <AppScaffold title={title} gap={24} actions={[saveAction(() => saveAndClose(onSave))]}>
      <div className={styles.fields}>{children}</div>
    </AppScaffold>
  );
}
