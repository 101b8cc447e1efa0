import { listenVisibility } from "@/platform/appVisibility";
import type { EventStream } from "@/platform/EventStream";
import { logError } from "@/platform/log";
import { Debouncer } from "./Debouncer";
import { followDay } from "./followDay";
import { followSettings } from "./followSettings";
import { ViewModel } from "./ViewModel";

/** How long it must be quiet before it reads anew. Then a whole import costs one look at the store. */
const QUIET_TIME = 100;

/** What a card or a line tells of many records: read from the store, and read anew whenever that has changed. */
export abstract class SummaryViewModel<S extends object> extends ViewModel<S> {
  private readonly reloading = new Debouncer<void>(QUIET_TIME, () => this.reload());

  protected abstract load(): Promise<Partial<S>>;

  override start(): void {
    this.own(() => this.reloading.cancel());
    // Another day may have begun, and some count days.
    this.own(listenVisibility((isVisible) => isVisible && this.reloading.trigger()));
    void this.reload();
  }

  protected follow<E>(events: EventStream<E>, matters: (event: E) => boolean = () => true): void {
    this.own(
      events.listen((event) => {
        if (matters(event)) this.reloading.trigger();
      }),
    );
  }

  /** Reads anew when the settings have changed what the store is asked for. */
  protected followSettings(queryOf: () => unknown): void {
    this.own(followSettings(queryOf, () => this.reloading.trigger()));
  }

  /** Reads anew when another date or another reading day begins. */
  protected followReadingDay(): void {
    this.own(followDay(() => this.reloading.trigger()));
  }

  /** When it fails, what was read before stays. */
  protected async reload(): Promise<void> {
    try {
      await this.latest(
        "summary",
        () => this.load(),
        (loaded) => this.setState(loaded),
      );
    } catch (error) {
      logError("A summary can't be read", error);
    }
  }
}
