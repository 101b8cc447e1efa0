import { UnreachableError } from "@/cloud/CloudConnection";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { disableWakeLock, setWakeLock } from "@/platform/wakeLock";
import { restartApp } from "@/state/restartApp";
import { ViewModel } from "@/state/ViewModel";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { translate } from "@/text/texts";
import { failureMessage } from "@/ui/dialogs/dialogs";
import { doStep, type StepFailure, type TellStep } from "./StepFailure";

const RESTART_SECONDS = 3;
/** A step is seen before it begins to work. */
const SETTLE_MS = 500;

export interface StepProgressState<Step extends string, Failure extends string> {
  status: "running" | "success" | "needToLogin" | Failure;
  /** Those that have begun, in their order, each from 0 to 1. */
  steps: readonly { step: Step; progress: number }[];
  /** Why it failed, where there are words for it. */
  error: string;
  restartCountdown: number;
}

/** Runs a first sync to its end, and then starts the app anew over the new data. */
export class StepProgressViewModel<Step extends string, Failure extends string> extends ViewModel<
  StepProgressState<Step, Failure>
> {
  constructor(
    /** Answers false when the next start has to go on in another way. */
    private readonly run: (tell: TellStep<Step>) => Promise<unknown>,
    /** How a failure is called that is none of a step. */
    private readonly otherFailure: Failure,
  ) {
    super({ status: "running", steps: [], error: "", restartCountdown: RESTART_SECONDS });
  }

  override start(): void {
    this.after(SETTLE_MS, () => void this.work());
  }

  retry(): void {
    this.setState({ status: "running", steps: [], error: "" });
    void this.work();
  }

  /** Back to the books; the next start of the app goes on with it. */
  async putOff(): Promise<void> {
    await locate(InitialSyncResultRepo).putOff();
  }

  private async work(): Promise<void> {
    await setWakeLock(true);
    try {
      const isDone = await doStep(this.otherFailure, () =>
        this.run((step, progress) => this.tell(step, progress)),
      );
      if (isDone === false) return restartApp();
      this.setState({ status: "success" });
      this.countDown();
    } catch (error) {
      logError("The first sync could not go on", error);
      const { status } = error as StepFailure<Failure>;
      this.setState({ status, error: status === "needToLogin" ? "" : reasonOf(error as Error) });
    } finally {
      await disableWakeLock();
    }
  }

  private tell(step: Step, progress: number): void {
    const { steps } = this.state;
    const isKnown = steps.some((other) => other.step === step);
    const next = { step, progress };
    this.setState({
      steps: isKnown ? steps.map((other) => (other.step === step ? next : other)) : [...steps, next],
    });
  }

  private countDown(): void {
    this.after(1_000, () => {
      const restartCountdown = this.state.restartCountdown - 1;
      this.setState({ restartCountdown });
      if (restartCountdown > 0) this.countDown();
      else restartApp();
    });
  }
}

/** What the system says of it is for the log. */
function reasonOf({ cause }: Error): string {
  return cause instanceof UnreachableError ? translate("account.unreachable") : (failureMessage(cause) ?? "");
}
