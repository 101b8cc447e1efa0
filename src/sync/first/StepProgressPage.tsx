import {
  faCircleCheck,
  faCircleExclamation,
  faCloudArrowDown,
  faCloudArrowUp,
  faCodeMerge,
  faDatabase,
  faImages,
  faListCheck,
  faTrashCan,
  faUser,
  type IconDefinition,
} from "@fortawesome/free-solid-svg-icons";
import { locate } from "@/platform/locator";
import type { TextKey, TextKeyIn } from "@/text/textKeys";
import { lookupText, translate, translateCount } from "@/text/texts";
import { FilledButton } from "@/ui/buttons/FilledButton";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { CardBox } from "@/ui/cards/CardBox";
import { showMessageDialog } from "@/ui/dialogs/dialogs";
import { Icon } from "@/ui/icons/Icon";
import { SmallSpinner } from "@/ui/loading/spinners";
import { AnimatedProgressBar } from "@/ui/motion/AnimatedProgressBar";
import { pushPage, replaceAllPages } from "@/ui/navigation/navigator";
import { useBackGuard } from "@/ui/navigation/useRoute";
import { AppScaffold } from "@/ui/page/AppScaffold";
import { useViewModel } from "@/ui/useViewModel";
import { type DownloadStep, InitialDownload } from "./InitialDownload";
import { InitialMerge, type MergeStep } from "./InitialMerge";
import { InitialUpload, type UploadOptions, type UploadStep } from "./InitialUpload";
import type { TellStep } from "./StepFailure";
import styles from "./StepProgressPage.module.css";
import { StepProgressViewModel } from "./StepProgressViewModel";

declare module "@/ui/navigation/screens" {
  interface Screens {
    sync_initial_download: {
      args: {
        /** The data of this device never belonged to the account; else they are its earlier ones. */
        uploadLocalBackup: boolean;
      };
    };
    sync_initial_upload: { args: UploadOptions };
    sync_initial_merge: object;
  }
}

interface Steps {
  download: DownloadStep;
  upload: UploadStep;
  merge: MergeStep;
}
type Kind = keyof Steps;
type Failure<K extends Kind> = Exclude<TextKeyIn<`syncInitial.${K}.fail`>, "needToLogin">;

interface JobPageProps<K extends Kind> {
  kind: K;
  icons: Record<Steps[K], IconDefinition>;
  /** Of what belongs to no step. */
  otherFailure: Failure<K>;
  run: (tell: TellStep<Steps[K]>) => Promise<unknown>;
}

/** Shows how device and account come together, step by step. The app starts anew afterwards. */
function StepProgressPage<K extends Kind>({ kind, icons, otherFailure, run }: JobPageProps<K>) {
  const [state, viewModel] = useViewModel(() => new StepProgressViewModel(run, otherFailure));
  const { status, steps, error } = state;
  const text = (name: string) => translate(`syncInitial.${kind}.${name}` as TextKey);
  const isFailed = status !== "running" && status !== "success";
  useBackGuard(async () => {
    if (status === "running") await showMessageDialog(text("dialogExit"), { title: lookupText("hey") });
    if (isFailed) await goToBooks();
    return false;
  });
  const needsSignIn = status === "needToLogin";
  const tryAgain = async () => {
    if (needsSignIn) await pushPage("sign_in");
    viewModel.retry();
  };
  const goToBooks = async () => {
    await viewModel.putOff();
    void replaceAllPages("main");
  };
  return (
    <AppScaffold title={text("title")} subtitle={text("desc")} watermark={headerIcons[kind]}>
      <div className={styles.steps}>
        {steps.map(({ step, progress }) => (
          <CardBox key={step} className={styles.step} radius={16}>
            <Icon className={styles.icon} icon={icons[step]} size={36} />
            <div className={styles.words}>
              <div className={styles.line}>
                {text(step)}
                {progress >= 1 && <Icon icon={faCircleCheck} size={24} color="var(--primary-text)" />}
                {progress < 1 && !isFailed && <SmallSpinner />}
              </div>
              <AnimatedProgressBar value={progress} height={6} label={text(step)} />
            </div>
          </CardBox>
        ))}
        <div role="status">
          {status === "success" && (
            <CardBox className={styles.result} radius={16}>
              <Icon icon={faCircleCheck} size={32} color="var(--primary-text)" />
              <strong>
                {`${text("success")}\n${translateCount("restartIn", Math.max(state.restartCountdown, 0))}`}
              </strong>
            </CardBox>
          )}
          {isFailed && (
            <CardBox className={styles.result} radius={16}>
              <Icon icon={faCircleExclamation} size={32} color="#f44336" />
              <div className={styles.words}>
                <strong>{text(`fail.${status}`)}</strong>
                {error && <p className={styles.detail}>{error}</p>}
              </div>
            </CardBox>
          )}
        </div>
        {isFailed && (
          <div className={styles.buttons}>
            <FilledButton label={translate(needsSignIn ? "signIn.title" : "retry")} onTap={tryAgain} />
            <UnderlinedTextButton onTap={goToBooks}>{translate("maybeNextTime")}</UnderlinedTextButton>
          </div>
        )}
      </div>
    </AppScaffold>
  );
}

const headerIcons = { download: faCloudArrowDown, upload: faCloudArrowUp, merge: faCodeMerge };

export function InitialDownloadPage({ uploadLocalBackup }: { uploadLocalBackup: boolean }) {
  return (
    <StepProgressPage
      kind="download"
      icons={{ database: faDatabase, image: faImages }}
      otherFailure="backup"
      run={(tell) => locate(InitialDownload).run({ replacesOwnData: uploadLocalBackup }, tell)}
    />
  );
}

export function InitialUploadPage(options: UploadOptions) {
  const icons = {
    preparing: faListCheck,
    database: faDatabase,
    deleteImage: faTrashCan,
    image: faImages,
    user: faUser,
  };
  return (
    <StepProgressPage
      kind="upload"
      icons={icons}
      otherFailure="preparing"
      run={(tell) => locate(InitialUpload).run(options, tell)}
    />
  );
}

export function InitialMergePage() {
  const icons = {
    preparing: faListCheck,
    downloadDb: faDatabase,
    downloadImage: faImages,
    merge: faCodeMerge,
    uploadImage: faCloudArrowUp,
  };
  return (
    <StepProgressPage
      kind="merge"
      icons={icons}
      otherFailure="preparing"
      run={(tell) => locate(InitialMerge).run(tell)}
    />
  );
}
