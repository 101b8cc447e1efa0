import { type ReactNode, useCallback, useMemo, useRef, useState } from "react";
import type { BookEntry } from "@/model/books/BookEntry";
import { randomIntInRange } from "@/model/randomIntInRange";
import type { BooksLayout } from "@/model/settings/settingsOptions";
import { LongList } from "@/ui/layout/LongList";
import { useWidth } from "@/ui/layout/useWidth";
import { AddBookTile } from "./AddBookTile";
import { BookGridCard } from "./BookGridCard";
import type { BookItemLook } from "./BookItemLook";
import styles from "./BookItemsView.module.css";
import { BookListRow } from "./BookListRow";
import { bookGrid } from "./bookGrid";
import { openBook } from "./openBook";

interface BookItemsViewProps {
  layout: BooksLayout;
  books: readonly BookEntry[];
  /** Keep the object the same while the items look the same. */
  look?: BookItemLook;
  /** The books that are chosen, while some are being selected. */
  selectedKeys?: ReadonlySet<string>;
  /** Opens the book's page when not given. */
  onTap?: (book: BookEntry) => void;
  onLongPress?: (book: BookEntry) => void;
  /** Puts a tile before the books that adds another one. */
  onAdd?: () => void;
  onNearEnd?: () => void;
  /** Another value brings the reader back to the top. */
  turn?: number;
}

const NO_LOOK: BookItemLook = {};
const ADD = { key: "add" } as const;

/** The reader's books as cards in a grid or as rows, for every list of them. */
export function BookItemsView(props: BookItemsViewProps) {
  const {
    layout,
    books,
    look = NO_LOOK,
    selectedKeys,
    onTap = openBook,
    onLongPress,
    onAdd,
    ...list
  } = props;
  const box = useRef<HTMLDivElement>(null);
  const width = useWidth(box);
  const grid = bookGrid(width);
  const columns = layout === "grid" ? grid.columns : 1;
  const { cardWidth } = grid;
  const entries = useMemo(() => (onAdd ? [ADD, ...books] : books), [onAdd, books]);

  const renderItem = useCallback(
    (book: BookEntry | typeof ADD) => {
      if (!("value" in book)) {
        const tile = <AddBookTile layout={layout} width={cardWidth} onTap={onAdd!} />;
        return layout === "grid" ? <div className={styles.cell}>{tile}</div> : tile;
      }
      const reading = look.statusForReading ? book.value.latestReadWithStatus(look.statusForReading) : null;
      const item = {
        book,
        look,
        reading,
        isSelected: selectedKeys?.has(book.key),
        onTap: () => onTap(book),
        onLongPress: onLongPress && (() => onLongPress(book)),
      };
      return (
        <Wiggling isOn={selectedKeys !== undefined}>
          {layout === "grid" ? (
            <div className={styles.cell}>
              <BookGridCard {...item} width={cardWidth} />
            </div>
          ) : (
            <BookListRow {...item} />
          )}
        </Wiggling>
      );
    },
    [layout, look, selectedKeys, onTap, onLongPress, onAdd, cardWidth],
  );

  return (
    <div ref={box}>
      {width > 0 && (
        <div className={layout === "grid" ? styles.grid : undefined}>
          <LongList
            {...list}
            entries={entries}
            renderItem={renderItem}
            columns={columns}
            estimatedHeight={layout === "grid" ? cardWidth + 100 : 152}
          />
        </div>
      )}
    </div>
  );
}

/** Shows that a tap selects; not all items at the same moment. */
function Wiggling({ isOn, children }: { isOn: boolean; children: ReactNode }) {
  const [delay] = useState(() => randomIntInRange(0, 300));
  return (
    <div className={isOn ? styles.wiggling : undefined} style={{ animationDelay: `${delay}ms` }}>
      {children}
    </div>
  );
}
