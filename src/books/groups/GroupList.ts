import { Debouncer } from "@/state/Debouncer";
import { followSettings } from "@/state/followSettings";
import { locate } from "@/state/locator";
import { PagedListLoader } from "@/state/PagedListLoader";
import { BookRepo } from "@/storage/books/BookRepo";
import type { GroupEntry, GroupModel } from "@/storage/groups/GroupsWithBooksUseCase";
import type { GroupKind } from "./GroupKind";
import { groupOrders } from "./groupOrders";

const TYPING_PAUSE = 100;

/** The reader's collections or series, in step with them, with their books and with the chosen orders. */
export class GroupList<G extends GroupModel> extends PagedListLoader<GroupEntry<G>> {
  private text = "";
  private readonly typing = new Debouncer<string>(TYPING_PAUSE, (text) => this.find(text));

  constructor(private readonly kind: GroupKind<G>) {
    const groups = locate(kind.withBooks);
    super({
      load: (page) => groups.call({ ...page, ...groupOrders(kind), text: this.text }),
      count: () => groups.count(this.text),
    });
  }

  override start(): void {
    super.start();
    this.own(() => this.typing.cancel());
    // A changed book may change the place of its groups, too.
    const reload = () => this.reloadSoon();
    this.own(locate(this.kind.repo).changes.listen(reload));
    this.own(locate(BookRepo).changes.listen(reload));
    this.own(
      followSettings(
        () => groupOrders(this.kind),
        (now, before) => (now.sortKey === before.sortKey ? this.reload() : this.restart()),
      ),
    );
  }

  /** Finds those with the text in their name, once the reader pauses. */
  readonly type = (text: string): void => {
    this.typing.trigger(text);
  };

  readonly find = (text: string): void => {
    this.typing.cancel();
    if (text.trim() === this.text) return;
    this.text = text.trim();
    void this.restart();
  };
}
