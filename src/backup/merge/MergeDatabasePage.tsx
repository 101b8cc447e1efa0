import { faCodeMerge } from "@fortawesome/free-solid-svg-icons";
import { translate } from "@/text/texts";
import { IconTextButton } from "@/ui/buttons/IconTextButton";
import { FileCard } from "@/ui/cards/FileCard";
import { SegmentSelector } from "@/ui/choices/SegmentSelector";
import { StepSection } from "@/ui/headers/StepSection";
import { Icon } from "@/ui/icons/Icon";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { useViewModel } from "@/ui/useViewModel";
import { confirmForAccount, joinData } from "../takeInData";
import styles from "./MergeDatabasePage.module.css";
import { type MergeArgs, MergeDatabaseViewModel } from "./MergeDatabaseViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    merge_database: { args: MergeArgs };
  }
}

const CHOICES = [
  { choice: "overwriteRecords", title: "title" },
  { choice: "overwriteSettings", title: "settings" },
  { choice: "overwriteImages", title: "images" },
] as const;

const text = (key: "keepExistingData" | "overwrite" | (typeof CHOICES)[number]["title"]) =>
  translate(`laboratory.mergeDatabase.whenDuplicated.${key}`);

/** Brings another library into this one. */
export default function MergeDatabasePage(args: MergeArgs) {
  const [state, viewModel] = useViewModel(() => new MergeDatabaseViewModel(args));

  async function merge(): Promise<void> {
    const answer = "laboratory.mergeDatabase.merge";
    if (!(await confirmForAccount("laboratory.mergeDatabase.alert.message", answer))) return;
    await joinData((tellShare) => viewModel.merge(tellShare));
  }

  return (
    <AppScaffold
      title={translate("laboratory.mergeDatabase.title")}
      subtitle={translate("laboratory.mergeDatabase.desc")}
    >
      {args.fetch ? (
        <FileCard text={translate("laboratory.mergeDatabase.selectedBackupFile")} fileName={args.name} />
      ) : (
        <FileCard
          text={translate("laboratory.mergeDatabase.selectFile")}
          fileName={state.file?.name}
          message={state.message}
          onTap={() => viewModel.pickFile()}
        />
      )}
      {viewModel.isReady && (
        <div className={styles.choices}>
          {CHOICES.map(({ choice, title }) => (
            <StepSection key={choice} title={text(title)}>
              <SegmentSelector
                label={text(title)}
                options={[text("keepExistingData"), text("overwrite")]}
                selectedIndex={Number(state[choice])}
                onSelect={(index) => viewModel.choose(choice, index === 1)}
              />
            </StepSection>
          ))}
          <IconTextButton
            className={styles.merge}
            icon={<Icon icon={faCodeMerge} size={24} />}
            label={translate("laboratory.mergeDatabase.merge")}
            onTap={merge}
          />
        </div>
      )}
    </AppScaffold>
  );
}
