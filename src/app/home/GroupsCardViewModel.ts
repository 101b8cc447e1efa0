import type { GroupKind } from "@/books/groups/GroupKind";
import { groupOrders } from "@/books/groups/groupOrders";
import { locate } from "@/platform/locator";
import { SummaryViewModel } from "@/state/SummaryViewModel";
import { BookRepo } from "@/storage/books/BookRepo";
import type { GroupEntry, GroupModel } from "@/storage/groups/GroupsWithBooksUseCase";

interface GroupsCardState<G extends GroupModel> {
  /** The first ones in the reader's order; nothing until they are known. */
  groups?: readonly GroupEntry<G>[];
}

const MOST_SHOWN = 10;

export class GroupsCardViewModel<G extends GroupModel> extends SummaryViewModel<GroupsCardState<G>> {
  constructor(private readonly kind: GroupKind<G>) {
    super({});
  }

  override start(): void {
    this.follow(locate(this.kind.repo).changes);
    this.follow(locate(BookRepo).changes);
    this.followSettings(() => groupOrders(this.kind));
    super.start();
  }

  protected async load(): Promise<GroupsCardState<G>> {
    const query = { ...groupOrders(this.kind), limit: MOST_SHOWN };
    return { groups: await locate(this.kind.withBooks).call(query) };
  }
}
