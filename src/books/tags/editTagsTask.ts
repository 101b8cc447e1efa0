/*
 * Converts between the one string of tags that a book stores and the word lists that
 * `editCommonItems` works with. The page also takes and hands back the joined string, so lists are
 * joined on the way in and split on the way out.
 */
import { faTag } from "@fortawesome/free-solid-svg-icons";
import { joinWords, splitWords } from "@/model/words";
import { translate } from "@/text/texts";
import { pushPage } from "@/ui/navigation/navigator";
import { editCommonItems } from "../selection/editCommonItems";
import type { SelectionTask } from "../selection/selectionTasks";

/** Lets the reader edit the tags that all of the selected books have. */
export const editTagsTask: SelectionTask = {
  title: "tags.edit",
  icon: faTag,
  run: (keys, selection) =>
    editCommonItems(keys, selection, {
      read: (book) => splitWords(book.tags),
      write: (book, tags) => {
        book.tags = joinWords(tags);
      },
      // Nothing reaches `save` until the page calls `onSave`.
      edit: (tags, save) =>
        pushPage("book_tag_edit", {
          title: translate("tags.edit"),
          tags: joinWords(tags),
          onSave: (edited) => save(splitWords(edited)),
        }),
    }),
};
