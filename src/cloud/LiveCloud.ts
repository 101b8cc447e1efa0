import { isAppVisible, listenVisibility } from "@/platform/appVisibility";
import { ConnectivityService } from "@/platform/ConnectivityService";
import { EventStream, type Unsubscribe } from "@/platform/EventStream";
import { locate } from "@/platform/locator";

/**
 * Another device changed records or the user's document; "opened" when we begin to listen, since nobody knows what was
 * missed before.
 */
export type News = "changes" | "user" | "opened";

const SILENCE_MS = 60_000;
const RETRY_MS = [1_000, 10_000, 30_000, 60_000, 180_000];

/** Hears from the server when other devices have news, while the app is shown and has a network. */
export class LiveCloud {
  readonly news = new EventStream<News>();
  /** Whether the server has been there without a break since the last "opened". */
  isOpen = false;
  private source: EventSource | null = null;
  private device: string | null = null;
  private failures = 0;
  private timer: ReturnType<typeof setTimeout> | undefined;
  private followed: Unsubscribe[] = [];

  constructor(
    private readonly connectivity = locate(ConnectivityService),
    private readonly openSource = (url: string) => new EventSource(url),
  ) {}

  /** Listens until `close`, for this device of the signed-in reader. */
  open(device: string): void {
    this.close();
    this.device = device;
    const follow = () => this.connect();
    this.followed = [listenVisibility(follow), this.connectivity.listen(follow)];
    this.connect();
  }

  close(): void {
    this.device = null;
    for (const stop of this.followed) stop();
    this.followed = [];
    this.disconnect();
  }

  dispose(): void {
    this.close();
    this.news.close();
  }

  private connect(): void {
    this.disconnect();
    this.failures = 0;
    if (this.device !== null && isAppVisible() && this.connectivity.isConnected()) this.start(this.device);
  }

  private start(device: string): void {
    const source = this.openSource(`/api/live?device=${encodeURIComponent(device)}`);
    this.source = source;
    source.addEventListener("alive", () => {
      this.restartLater(SILENCE_MS);
      this.failures = 0;
      if (this.isOpen) return;
      this.isOpen = true;
      this.news.send("opened");
    });
    for (const news of ["changes", "user"] as const)
      source.addEventListener(news, () => this.news.send(news));
    // The browser's own next try comes at once and for ever, or, after an answer that is no stream, never.
    source.addEventListener("error", () => {
      if (this.source !== source) return;
      this.disconnect();
      this.restartLater(RETRY_MS[Math.min(this.failures++, RETRY_MS.length - 1)]!);
    });
    this.restartLater(SILENCE_MS);
  }

  private restartLater(delay: number): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => {
      this.disconnect();
      if (this.device !== null) this.start(this.device);
    }, delay);
  }

  private disconnect(): void {
    clearTimeout(this.timer);
    this.source?.close();
    this.source = null;
    this.isOpen = false;
  }
}
