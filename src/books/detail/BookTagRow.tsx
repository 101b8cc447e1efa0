import { faTag } from "@fortawesome/free-solid-svg-icons";
import { splitWords } from "@/model/words";
import { TagChip } from "@/ui/badges/TagChip";
import { ChipsRow } from "./ChipsRow";

/** `tags` is the text in which a book holds them. */
export function BookTagRow({ tags, isOneLine }: { tags: string; isOneLine: boolean }) {
  const words = splitWords(tags);
  if (words.length === 0) return null;
  return (
    <ChipsRow icon={faTag} isOneLine={isOneLine}>
      {words.map((tag) => (
        <TagChip key={tag} text={tag} />
      ))}
    </ChipsRow>
  );
}
