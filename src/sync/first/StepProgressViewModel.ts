import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { disableWakeLock, setWakeLock } from "@/platform/wakeLock";
import { restartApp } from "@/state/restartApp";
import { ViewModel } from "@/state/ViewModel";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { StepFailure, type TellStep } from "./StepFailure";

const RESTART_SECONDS = 3;
/** A step is seen before it begins to work. */
const SETTLE_MS = 500;

export interface StepProgressState<Step extends string, Failure extends string> {
  status: "running" | "success" | "needToLogin" | Failure;
  /** Those that have begun, in their order, each from 0 to 1. */
  steps: readonly { step: Step; progress: number }[];
  /** What the system says of the failure. */
  error: string;
  restartCountdown: number;
}

/** Runs a first sync to its end, and then starts the app anew over the new data. */
export class StepProgressViewModel<Step extends string, Failure extends string> extends ViewModel<
  StepProgressState<Step, Failure>
> {
  constructor(private readonly run: (tell: TellStep<Step>) => Promise<void>) {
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
      await this.run((step, progress) => this.tell(step, progress));
      this.setState({ status: "success" });
      this.countDown();
    } catch (error) {
      logError("The first sync could not go on", error);
      const status = error instanceof StepFailure ? (error.status as Failure | "needToLogin") : "needToLogin";
      this.setState({ status, error: status === "needToLogin" ? "" : (error as Error).message });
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
