import { faTag } from "@fortawesome/free-solid-svg-icons";
import { splitWords } from "@/model/words";
import { TagChip } from "@/ui/badges/TagChip";
import { pushPage } from "@/ui/navigation/navigator";
import { ChipsRow } from "./ChipsRow";

interface BookTagRowProps {
  /** The text in which a book holds them. */
  tags: string;
  isOneLine: boolean;
  /** Called when the reader comes back from the books of a tag, where it may have been renamed. */
  onReturn: () => void;
}

export function BookTagRow({ tags, isOneLine, onReturn }: BookTagRowProps) {
  const words = splitWords(tags);
  if (words.length === 0) return null;
  return (
    <ChipsRow icon={faTag} isOneLine={isOneLine}>
      {words.map((tag) => (
        <TagChip key={tag} text={tag} onTap={() => pushPage("tagged_books", { tag }).then(onReturn)} />
      ))}
    </ChipsRow>
  );
}
