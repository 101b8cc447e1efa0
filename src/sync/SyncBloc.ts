import { CloudError, UnreachableError } from "@/cloud/CloudConnection";
import { recordError } from "@/cloud/crashReports";
import { LiveCloud } from "@/cloud/LiveCloud";
import { groupDeltasByRecord } from "@/model/sync/DeltaModel";
import { isAppVisible, listenVisibility } from "@/platform/appVisibility";
import { ConnectivityService } from "@/platform/ConnectivityService";
import { EventStream, type Unsubscribe } from "@/platform/EventStream";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { AppEventBus } from "@/state/eventBuses";
import { UserRepo } from "@/storage/single/UserRepo";
import { DeltaRepo } from "@/storage/sync/DeltaRepo";
import { InitialSyncResultRepo } from "@/storage/sync/InitialSyncResultRepo";
import { SyncEventBus } from "@/storage/sync/SyncEventBus";
import { ApplyDownloadedDeltasUseCase } from "./ApplyDownloadedDeltasUseCase";
import { DownloadDeltas } from "./DownloadDeltas";
import { GiveBackLostChanges } from "./GiveBackLostChanges";
import { backoffFor, reconnectDelay } from "./retryDelays";
import { UpdateSyncHealthUseCase } from "./UpdateSyncHealthUseCase";
import { UploadDeltas } from "./UploadDeltas";
import { UploadImageOnlyDeltas } from "./UploadImageOnlyDeltas";

export type SyncActivityState = "idle" | "offline" | "syncing" | "reuploadingDb";

type SyncTask = { type: "upload"; ignoreBackoff: boolean } | { type: "download" };

const SOON_MS = 1_000;
const MOST_LOOKED_AT = 500;

/** Keeps this device in step with the reader's other devices, while he is signed in. One task at a time. */
export class SyncBloc {
  readonly states = new EventStream<SyncActivityState>();
  activityState: SyncActivityState = "idle";
  private isClosed = true;
  private isReuploading = false;
  private queue: SyncTask[] = [];
  private running: Promise<void> | null = null;
  private hasMetServer = false;
  /** How often in a row the server could not be reached. */
  private failures = 0;
  /** The account has changes that could not be fetched or applied yet. */
  private isBehind = false;
  /** How often in a row pictures were left over: an account may have no more room for them. */
  private pictureFailures = 0;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private followed: Unsubscribe[] = [];
  private readonly stopCommands: Unsubscribe;

  constructor(
    private readonly events = locate(SyncEventBus),
    private readonly user = locate(UserRepo),
    private readonly deltas = locate(DeltaRepo),
    private readonly connectivity = locate(ConnectivityService),
    private readonly live = locate(LiveCloud),
    private readonly uploadDeltas = locate(UploadDeltas),
    private readonly uploadImageOnlyDeltas = locate(UploadImageOnlyDeltas),
    private readonly giveBackLostChanges = locate(GiveBackLostChanges),
    private readonly downloadDeltas = locate(DownloadDeltas),
    private readonly applyDownloadedDeltas = locate(ApplyDownloadedDeltasUseCase),
    private readonly updateSyncHealth = locate(UpdateSyncHealthUseCase),
    private readonly firstSync = locate(InitialSyncResultRepo),
  ) {
    this.stopCommands = events.listen((event) => {
      if (event.type === "start") void this.start();
      if (event.type === "stop") event.waitFor(this.stop());
      if (event.type === "reuploadDb") this.setReuploading(event.running);
      if (event.type === "recordsChanged") void this.requestUpload();
    });
  }

  async start(): Promise<void> {
    // Until device and account have met, their changes belong to different data.
    if (!(await this.user.getUid()) || (await this.firstSync.isPending())) return;
    if (!this.isClosed || this.events.isStopped) return;
    this.isClosed = false;
    this.followed = [
      listenVisibility(() => isAppVisible() && this.requestAll()),
      this.connectivity.listen((isConnected) => {
        this.refreshActivityState();
        if (isConnected) this.requestAll({ ignoreBackoff: true });
      }),
      this.live.news.listen((news) => {
        if (news === "changes") this.requestDownload();
        if (news === "opened") this.requestAll();
      }),
    ];
    this.run(() => this.applyDownloadedDeltas.applyPendingDownloadedDeltas());
    this.requestAll();
  }

  /** Resolves when the task that runs has ended: from then on nothing here touches the databases. */
  async stop(): Promise<void> {
    this.isClosed = true;
    clearTimeout(this.timer);
    for (const stop of this.followed) stop();
    this.followed = [];
    this.queue = [];
    await this.running;
  }

  async dispose(): Promise<void> {
    this.stopCommands();
    await this.stop();
    this.states.close();
  }

  requestDownload(): void {
    if (!this.queue.some(({ type }) => type === "download")) this.enqueue({ type: "download" });
  }

  async requestUpload({ ignoreBackoff = false } = {}): Promise<void> {
    if (this.isClosed || this.queue.some(({ type }) => type === "upload")) return;
    if ((await this.deltas.countUploading()) === 0) return;
    // This takes the place of the next try.
    if (this.isBehind) this.requestDownload();
    this.enqueue({ type: "upload", ignoreBackoff });
  }

  private requestAll(options?: { ignoreBackoff: boolean }): void {
    this.failures = 0;
    this.pictureFailures = 0;
    this.hasMetServer = false;
    this.requestDownload();
    void this.requestUpload(options).catch(report);
  }

  private enqueue(task: SyncTask): void {
    if (this.isClosed) return;
    this.queue.push(task);
    this.kickQueue();
  }

  private kickQueue(): void {
    if (this.running || this.isClosed || this.isReuploading || this.queue.length === 0) return;
    this.run(() => this.processQueue());
  }

  private run(work: () => Promise<void>): void {
    this.running = work()
      .catch(report)
      .finally(() => {
        this.running = null;
        this.refreshActivityState();
        this.kickQueue();
      });
    this.refreshActivityState();
  }

  /** Downloads come first, and are applied before anything is sent: else the reader would see older text for a while. */
  private async processQueue(): Promise<void> {
    const done = { downloaded: false, uploaded: false };
    clearTimeout(this.timer);
    let delay: number | null = null;
    const goesOn = () => !this.isClosed;
    while (this.queue.length > 0 && !this.isClosed && !this.isReuploading) {
      const isDownload = this.queue.some(({ type }) => type === "download");
      const task = this.queue.find(({ type }) => type === (isDownload ? "download" : "upload"))!;
      this.queue = this.queue.filter((other) => other !== task);
      try {
        // Without a network there is nothing to look up: its return starts everything anew.
        if (!this.connectivity.isConnected()) continue;
        this.isBehind ||= task.type === "download";
        if (!(await this.meetServer())) return;
        if (task.type === "download") {
          await this.downloadDeltas.call(goesOn);
          done.downloaded = true;
          this.isBehind = !(await this.applyDownloadedDeltas.call(goesOn));
          // A picture can't be had, and what follows waits for it.
          if (this.isBehind) delay = reconnectDelay(++this.failures);
        } else {
          const isSent = await this.uploadDeltas.call({ ...task, goesOn });
          this.pictureFailures = (await this.uploadImageOnlyDeltas.call()) ? 0 : this.pictureFailures + 1;
          done.uploaded ||= isSent;
        }
        if (!this.isBehind) this.failures = 0;
      } catch (error) {
        const isAboutServer = error instanceof UnreachableError || error instanceof CloudError;
        if (isAboutServer) logError(`[SyncBloc] ${error.message}`);
        else recordError(error);
        delay = reconnectDelay(++this.failures);
        logError(`[SyncBloc] 업로드 실패 → ${Math.floor(delay / 1000)}초 후 재시도`);
        this.queue = [];
      }
    }
    // Whatever was asked for: this took the place of the next try.
    if (this.connectivity.isConnected()) this.retryAfter(delay ?? (await this.nextRetryDelay()));
    await this.updateSyncHealth.call(done);
  }

  /** While we hear from the server without a break, it is asked once: only one that was away can have been put back. */
  private async meetServer(): Promise<boolean> {
    if (this.hasMetServer && this.live.isOpen) return true;
    this.hasMetServer = await this.giveBackLostChanges.call();
    if (this.hasMetServer) return true;
    void this.stop();
    locate(AppEventBus).send({ type: "dbVersionChanged" });
    return false;
  }

  private retryAfter(delay: number | null): void {
    if (this.isClosed || delay === null) return;
    this.timer = setTimeout(() => {
      this.requestDownload();
      void this.requestUpload().catch(report);
    }, delay);
  }

  /** When the next of the changes that wait may be tried again; null when nothing waits. */
  private async nextRetryDelay(): Promise<number | null> {
    const waiting = await this.deltas.unsentDeltas(0, MOST_LOOKED_AT);
    if (waiting.length === 0)
      return (await this.deltas.countUploading()) > 0 ? backoffFor(Math.max(1, this.pictureFailures)) : null;
    const now = Date.now();
    // The later changes of a record wait for its first.
    const first = [...groupDeltasByRecord(waiting).values()].map(([delta]) => delta!);
    const delays = first.map(
      ({ attemptCount, lastAttemptAt }) => lastAttemptAt + backoffFor(attemptCount) - now,
    );
    return Math.max(SOON_MS, Math.min(...delays));
  }

  private setReuploading(isRunning: boolean): void {
    this.isReuploading = isRunning;
    this.refreshActivityState();
    this.kickQueue();
  }

  private refreshActivityState(): void {
    const isBusy = this.running !== null && !this.isClosed;
    const online = isBusy ? "syncing" : "idle";
    const state = this.connectivity.isConnected() ? online : "offline";
    this.setActivityState(this.isReuploading ? "reuploadingDb" : state);
  }

  private setActivityState(state: SyncActivityState): void {
    if (state === this.activityState) return;
    this.activityState = state;
    this.states.send(state);
  }
}

const report = (error: unknown) => recordError(error);
