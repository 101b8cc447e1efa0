import { locate } from "@/platform/locator";
import { PagedListLoader } from "@/state/PagedListLoader";
import { TypedQuery } from "@/state/TypedQuery";
import { BookRepo } from "@/storage/books/BookRepo";
import { TagRepo } from "@/storage/names/NameRepo";
import { type TagEntry, TagsWithBooksUseCase } from "./TagsWithBooksUseCase";

const TYPING_PAUSE = 500;

/** The reader's tags, in step with them and with their books. */
export class TagList extends PagedListLoader<TagEntry> {
  /** Finds those with the text in their name. */
  readonly typed = new TypedQuery(TYPING_PAUSE, () => this.restart());

  constructor() {
    const tags = locate(TagsWithBooksUseCase);
    super({
      load: ({ after, limit }) => tags.call({ after, limit, text: this.typed.text }),
      count: () => tags.count(this.typed.text),
      first: 20,
    });
  }

  override start(): void {
    super.start();
    this.own(() => this.typed.cancel());
    // A changed tag may have another place, and a changed book another cover.
    const reload = () => this.reloadSoon();
    this.own(locate(TagRepo).changes.listen(reload));
    this.own(locate(BookRepo).changes.listen(reload));
  }
}
