import { tagName } from "@/model/groups/tagName";
import { joinWords, splitWords } from "@/model/words";
import { locate } from "@/platform/locator";
import { logError } from "@/platform/log";
import { ViewModel } from "@/state/ViewModel";
import { TagRepo } from "@/storage/names/NameRepo";
import { textToSearch } from "@/text/textToSearch";

/** A tag that books of the reader have. */
export interface KnownTag {
  key: number;
  name: string;
  bookCount: number;
  /** The name as searches compare it. */
  searched: string;
}

interface TagEditState {
  /** In the order in which the book will have them. */
  chosen: readonly string[];
  /** What stands in the field. */
  typed: string;
  /** Every tag by name; none until they are read. */
  known: readonly KnownTag[];
}

/** The tags of a book while they are edited. */
export class TagEditViewModel extends ViewModel<TagEditState> {
  constructor(private readonly initial: string) {
    super({ chosen: splitWords(initial), typed: "", known: [] });
  }

  override start(): void {
    this.latest("tags", readTags, (known) => this.setState({ known })).catch((error) =>
      logError("There are no tags to offer", error),
    );
  }

  /** A blank or a comma after a word makes a tag of it. */
  readonly type = (text: string): void => {
    if (/^[\s,]/.test(text)) this.setState({ typed: "" });
    else if (/[\s,]$/.test(text)) this.add(text);
    else this.setState({ typed: text });
  };

  /** Makes tags of one or more words, and makes room for the next. */
  readonly add = (text: string): void => {
    this.setState({ chosen: this.chosenWith(text), typed: "" });
  };

  choose({ name }: KnownTag): void {
    this.setState({ chosen: [...this.state.chosen, name], typed: "" });
  }

  remove(tag: string): void {
    this.setState({ chosen: this.state.chosen.filter((each) => each !== tag) });
  }

  clear(): void {
    this.setState({ chosen: [] });
  }

  /** The tags as a book stores them, with the word that is still in the field; nothing when they are as they were. */
  result(): string | undefined {
    const tags = joinWords(this.chosenWith(this.state.typed));
    return tags === this.initial ? undefined : tags;
  }

  private chosenWith(text: string): string[] {
    const added = text.split(/[\s,]+/).map(tagName);
    return [...new Set([...this.state.chosen, ...added])].filter((tag) => tag !== "");
  }
}

async function readTags(): Promise<KnownTag[]> {
  const records = await locate(TagRepo).readFields(["name", "bid_count"]);
  const tags = records.map(({ key, fields }) => {
    const name = String(fields.name);
    return { key, name, bookCount: Number(fields.bid_count), searched: textToSearch(name) };
  });
  return tags.sort((a, b) => (a.name < b.name ? -1 : 1));
}

/** The tags to choose from: those that fit what was typed, without the chosen ones. */
export function offeredTags({ known, chosen, typed }: TagEditState): KnownTag[] {
  const sought = textToSearch(typed.trim());
  const isChosen = new Set(chosen);
  return known.filter(({ name, searched }) => searched.includes(sought) && !isChosen.has(name));
}
