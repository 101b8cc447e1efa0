/*
 * Samples of the badges and chips, each under its name in one exported record. Their handlers do
 * nothing, so a tap changes no sample.
 */
import { faHeart, faLock, faTag } from "@fortawesome/free-solid-svg-icons";
import type { Demos } from "../demo";
import { ChipsRow } from "./ChipsRow";
import { RemovableTagChip } from "./RemovableTagChip";
import { RoundIconBadge } from "./RoundIconBadge";
import { SyncStatusBadge } from "./SyncStatusBadge";
import { TagChip } from "./TagChip";

/**
 * The tags serve as React keys too, so they must differ from each other.
 */
const tags = ["classics", "sea", "to-lend", "winter", "read aloud"];

export const demos: Demos = {
  // The first takes the default sizes, 24 for the disc and 14 for the glyph. Neither has a label,
  // so neither is announced as an image.
  RoundIconBadge: () => (
    <div style={{ display: "flex", gap: 16, alignItems: "center" }}>
      <RoundIconBadge icon={faHeart} color="#f44336" />
      <RoundIconBadge icon={faLock} size={36} iconSize={16} color="var(--text-faint)" />
    </div>
  ),
  // The first of the four cells stays empty, because the badge draws nothing when idle.
  SyncStatusBadge: () => (
    <div style={{ display: "grid", gridTemplateColumns: "1fr 1fr 1fr 1fr", blockSize: 40 }}>
      {(["idle", "syncing", "offline", "reuploadingDb"] as const).map((state) => (
        <span key={state} style={{ position: "relative" }}>
          <SyncStatusBadge state={state} />
        </span>
      ))}
    </div>
  ),
  // The same chips in both layouts, wrapped and on one line. The flag is turned into a string to
  // serve as a key.
  ChipsRow: () => (
    <>
      {[false, true].map((isOneLine) => (
        <ChipsRow key={`${isOneLine}`} icon={faTag} isOneLine={isOneLine} editLabel="Tags" onEdit={() => {}}>
          {tags.map((tag) => (
            <TagChip key={tag} text={tag} onTap={() => {}} />
          ))}
        </ChipsRow>
      ))}
    </>
  ),
  // The last tag shows how a chip copes with a text that may be wider than its place.
  RemovableTagChip: () => (
    <div style={{ display: "flex", flexWrap: "wrap", gap: 8 }}>
      {["classics", "sea", "a-tag-that-somebody-made-much-longer-than-any-tag-should-ever-be"].map((tag) => (
        <RemovableTagChip key={tag} text={tag} onRemove={() => {}} />
      ))}
    </div>
  ),
  // With onTap given, these are drawn as buttons; without it a chip is a plain span.
  TagChip: () => (
    <div style={{ display: "flex", flexWrap: "wrap" }}>
      {["classics", "sea", "to-lend", "a-tag-that-somebody-made-much-longer-than-any-tag-should-ever-be"].map(
        (tag) => (
          <TagChip key={tag} text={tag} onTap={() => {}} />
        ),
      )}
    </div>
  ),
};
