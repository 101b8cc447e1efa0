import { faTag } from "@fortawesome/free-solid-svg-icons";
import { splitWords } from "@/model/words";
import { translate } from "@/text/texts";
import { ChipsRow } from "@/ui/badges/ChipsRow";
import { TagChip } from "@/ui/badges/TagChip";
import { pushPage } from "@/ui/navigation/navigator";

interface BookTagRowProps {
  /** The text in which a book holds them. */
  tags: string;
  isOneLine?: boolean;
  margin?: string;
  /** Has the new tags, and those that the reader began with. Answers `false` when they could not be stored. */
  onChange: (tags: string, seen: string) => unknown;
  /** Called when the reader comes back from the books of a tag, where it may have been renamed. */
  onReturn?: () => void;
}

export function BookTagRow({ tags, onChange, onReturn, ...row }: BookTagRowProps) {
  const words = splitWords(tags);
  const editLabel = translate(words.length > 0 ? "tags.edit" : "tags.add");

  function edit(): void {
    void pushPage("book_tag_edit", { tags, title: editLabel, onSave: (edited) => onChange(edited, tags) });
  }

  return (
    <ChipsRow {...row} icon={faTag} editLabel={editLabel} onEdit={edit}>
      {words.map((tag) => (
        <TagChip key={tag} text={tag} onTap={() => pushPage("tagged_books", { tag }).then(onReturn)} />
      ))}
    </ChipsRow>
  );
}
