import { locate } from "@/platform/locator";
import { followSettings } from "@/state/followSettings";
import { PagedListLoader } from "@/state/PagedListLoader";
import { TypedQuery } from "@/state/TypedQuery";
import { BookRepo } from "@/storage/books/BookRepo";
import type { GroupEntry, GroupModel } from "@/storage/groups/GroupsWithBooksUseCase";
import type { GroupKind } from "./GroupKind";
import { groupOrders } from "./groupOrders";

const TYPING_PAUSE = 100;

/** The reader's collections or series, in step with them, with their books and with the chosen orders. */
export class GroupList<G extends GroupModel> extends PagedListLoader<GroupEntry<G>> {
  /** Finds those with the text in their name. */
  readonly typed = new TypedQuery(TYPING_PAUSE, () => this.restart());

  constructor(private readonly kind: GroupKind<G>) {
    const groups = locate(kind.withBooks);
    super({
      load: (page) => groups.call({ ...page, ...groupOrders(kind), text: this.typed.text }),
      count: () => groups.count(this.typed.text),
    });
  }

  override start(): void {
    super.start();
    this.own(() => this.typed.cancel());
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
}
