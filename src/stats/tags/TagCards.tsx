import { useCallback, useMemo } from "react";
import { LongList } from "@/ui/layout/LongList";
import { TagCard } from "./TagCard";
import type { TagList } from "./TagList";
import type { TagEntry } from "./TagsWithBooksUseCase";

/** Tags with their places in the list. */
export function TagCards({
  entries,
  tags,
  turn,
}: {
  entries: readonly TagEntry[];
  tags: TagList;
  turn: number;
}) {
  const ranked = useMemo(
    () => entries.map((entry, index) => ({ key: entry.key, entry, rank: index + 1 })),
    [entries],
  );
  const loadMore = useCallback(() => void tags.loadMore(), [tags]);
  return (
    <LongList entries={ranked} renderItem={renderTag} estimatedHeight={80} onNearEnd={loadMore} turn={turn} />
  );
}

const renderTag = ({ entry, rank }: { entry: TagEntry; rank: number }) => (
  <TagCard entry={entry} rank={rank} />
);
