import { isSameValue } from "@/model/isSameValue";
import { Debouncer } from "@/state/Debouncer";
import { locate } from "@/state/locator";
import { PagedListLoader } from "@/state/PagedListLoader";
import { SettingsBloc } from "@/state/SettingsBloc";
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

    let asked = groupOrders(this.kind);
    const followOrders = () => {
      const before = asked;
      asked = groupOrders(this.kind);
      if (asked.sortKey !== before.sortKey) void this.restart();
      else if (!isSameValue(asked, before)) void this.reload();
    };
    this.own(locate(SettingsBloc).stream.listen(followOrders));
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
