/*
 * Lays groups out as equally wide tiles, as many to a row as the measured width allows. The width
 * of the outer box decides the columns, these decide the width of a tile, and both go to the long
 * list that draws the rows. A caller that gives `onAdd` gets an extra entry in front, which is
 * drawn as the tile for a new group.
 */
import { useCallback, useMemo, useRef } from "react";
import type { GroupEntry, GroupModel } from "@/storage/groups/GroupsWithBooksUseCase";
import { translate } from "@/text/texts";
import { LongList } from "@/ui/layout/LongList";
import { useWidth } from "@/ui/layout/useWidth";
import { AddGroupTile } from "./AddGroupTile";
import styles from "./GroupGrid.module.css";
import type { GroupKind } from "./GroupKind";
import { GroupTile } from "./GroupTile";

interface GroupGridProps<G extends GroupModel> {
  kind: GroupKind<G>;
  groups: readonly GroupEntry<G>[];
  /** Puts a tile before the others that makes a new one. */
  onAdd?: () => void;
  /** The groups that are chosen, where they can be. */
  selectedKeys?: ReadonlySet<string>;
  /** Opens the group's page when not given. */
  onTap?: (group: GroupEntry<G>) => void;
  onNearEnd: () => void;
  /** Another value brings the reader back to the top. */
  turn: number;
}

/**
 * Has no `group`, which is how `renderTile` tells it from a real entry. Being one constant, it
 * stays the same object through every render.
 */
const ADD = { key: "add" } as const;
const GAP = 16;

/** Collections or series as tiles. */
export function GroupGrid<G extends GroupModel>(props: GroupGridProps<G>) {
  const { kind, groups, onAdd, selectedKeys, onTap, onNearEnd, turn } = props;
  const box = useRef<HTMLDivElement>(null);
  const width = useWidth(box);
  // A width of 375 gives floor(375 / 180) = 2 columns, and 800 gives floor(800 / 200) = 4. A box
  // narrower than one tile still gets one column.
  const columns = Math.max(Math.floor(width / (width < 400 ? 180 : 200)), 1);
  // Leaves a gap beside each tile and one more at the edge: for 375 and 2 columns, (375 - 16) / 2
  // - 16 = 163.5, and 2 * 163.5 + 3 * 16 is 375 again.
  const tileWidth = (width - GAP) / columns - GAP;
  const entries = useMemo(() => (onAdd ? [ADD, ...groups] : groups), [onAdd, groups]);

  // Stays the same function until a value it reads changes, so whatever new value the tiles come
  // to depend on belongs in the list at the end. `onAdd!` holds because `ADD` is among the entries
  // only when `onAdd` was given.
  const renderTile = useCallback(
    (entry: GroupEntry<G> | typeof ADD) => {
      return (
        <div className={styles.cell}>
          {"group" in entry ? (
            <GroupTile
              entry={entry}
              width={`${tileWidth}px`}
              badge={kind.badge?.(entry.group.value)}
              isSelected={selectedKeys?.has(entry.key)}
              onTap={() => (onTap ? onTap(entry) : kind.open(entry.group))}
            />
          ) : (
            <AddGroupTile
              label={translate(`${kind.name}.add.title`)}
              width={`${tileWidth}px`}
              onTap={onAdd!}
            />
          )}
        </div>
      );
    },
    [kind, tileWidth, onAdd, selectedKeys, onTap],
  );

  // The box is there even without tiles, since it is what gets measured. At a width of 0 a tile
  // would come out at -32 pixels, so the list waits for a real width.
  return (
    <div ref={box}>
      {width > 0 && (
        <div className={styles.grid}>
          <LongList
            entries={entries}
            renderItem={renderTile}
            columns={columns}
            estimatedHeight={0.8 * tileWidth + GAP}
            onNearEnd={onNearEnd}
            turn={turn}
          />
        </div>
      )}
    </div>
  );
}
