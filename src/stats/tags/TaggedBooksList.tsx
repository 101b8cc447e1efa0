import { faEllipsisVertical } from "@fortawesome/free-solid-svg-icons";
import { useState } from "react";
import type { BookListVariant } from "@/books/shelf/BookListVariant";
import { BooksListScreen } from "@/books/shelf/BooksListScreen";
import { showTagMenu } from "@/books/tags/showTagMenu";
import { bookSortKeys } from "@/storage/books/BookSort";
import { translate } from "@/text/texts";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { usePage } from "@/ui/navigation/useRoute";

import { TagHeader } from "./TagHeader";

declare module "@/ui/navigation/screens" {
  interface Screens {
    tagged_books: { args: { tag: string } };
  }
}

/** The books that carry a tag. */
export default function TaggedBooksList(args: ScreenArgs<"tagged_books">) {
  const page = usePage<"tagged_books">();
  const [tag, setTag] = useState(args.tag);
  const taggedBooks: BookListVariant = {
    query: (settings) => ({ tag, sortKey: settings.taggedBooksSortType }),
    sort: { keys: bookSortKeys, setting: "taggedBooksSortType" },
    look: () => ({ showsStatusIcon: true }),
  };

  async function openMenu(): Promise<void> {
    const name = await showTagMenu(tag);
    if (name === "") page.close();
    else setTag(name);
  }

  return (
    <BooksListScreen
      key={tag}
      list={taggedBooks}
      title={tag}
      countText="tags.taggedBooksSubtitle"
      emptyText="tags.taggedBooksSubtitle"
      notice={<TagHeader tag={tag} />}
      actions={[{ icon: faEllipsisVertical, label: translate("tags.menu"), onTap: openMenu }]}
    />
  );
}
