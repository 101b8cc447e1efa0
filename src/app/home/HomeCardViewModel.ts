import { isSameValue } from "@/model/isSameValue";
import { listenVisibility } from "@/platform/appVisibility";
import { logError } from "@/platform/log";
import { Debouncer } from "@/state/Debouncer";
import { locate } from "@/state/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import { ViewModel } from "@/state/ViewModel";
import type { EventStream } from "@/storage/EventStream";

/** How long it must be quiet before a card reads anew. Then a whole import costs one look at the store. */
const QUIET_TIME = 100;

/** What a card of the home page shows: read from the store, and read anew whenever that has changed. */
export abstract class HomeCardViewModel<S extends object> extends ViewModel<S> {
  private readonly reloading = new Debouncer<void>(QUIET_TIME, () => this.reload());

  protected abstract load(): Promise<Partial<S>>;

  override start(): void {
    this.own(() => this.reloading.cancel());
    // Another day may have begun, and the cards count days.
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

  /** Reads anew when the settings have changed what the card asks the store for. */
  protected followSettings(queryOf: () => unknown): void {
    let asked = queryOf();
    this.follow(locate(SettingsBloc).stream, () => {
      const before = asked;
      asked = queryOf();
      return !isSameValue(asked, before);
    });
  }

  /** When it fails, the card keeps what it has. */
  protected async reload(): Promise<void> {
    try {
      await this.latest(
        "card",
        () => this.load(),
        (loaded) => this.setState(loaded),
      );
    } catch (error) {
      logError("A card of the home page can't be read", error);
    }
  }
}
