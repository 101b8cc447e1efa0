/*
 * Draws rows whose order belongs to the caller: a drag or an arrow key ends in `onMove`, and the
 * new order comes back through `items`. During a drag, `dragRow` moves the pressed row itself,
 * while the state here holds only its origin and its present target, from which the other rows get
 * their shifts.
 */
import { faGripVertical } from "@fortawesome/free-solid-svg-icons";
import { type KeyboardEvent, type PointerEvent, type ReactNode, useRef, useState } from "react";
import { flushSync } from "react-dom";
import { vibrateIfSupported } from "@/platform/vibrate";
import { translate } from "@/text/texts";
import { Icon } from "../icons/Icon";
import { dragRow } from "./dragRow";
import styles from "./ReorderableList.module.css";

interface ReorderableListProps<T extends string> {
  /**
   * Each item serves as its own React key, so no two may be equal.
   */
  items: readonly T[];
  /** What a row is, in words. */
  labelOf: (item: T) => string;
  renderItem: (item: T) => ReactNode;
  /** The row at `from` goes to where `to` is; those between make room. */
  onMove: (from: number, to: number) => void;
}

/** Rows that the reader puts into an order, by their handles or with the arrow keys. */
export function ReorderableList<T extends string>(props: ReorderableListProps<T>) {
  const { items, labelOf, renderItem, onMove } = props;
  const [drag, setDrag] = useState<{ from: number; to: number; height: number }>();
  const [moved, setMoved] = useState<T>();
  const list = useRef<HTMLUListElement>(null);

  async function startDrag(event: PointerEvent<HTMLElement>, from: number): Promise<void> {
    // Further fingers, other mouse buttons and a press during a running drag start nothing.
    if (!event.isPrimary || event.button !== 0 || drag) return;
    const row = list.current!.children[from] as HTMLElement;
    const height = row.offsetHeight;
    vibrateIfSupported(20);
    setDrag({ from, to: from, height });
    const to = await dragRow(row, event.nativeEvent, (place) => setDrag({ from, to: place, height }));
    // Measured while the row still hangs where it was let go, before its offset is cleared.
    const top = row.getBoundingClientRect().top;
    row.style.translate = "";
    // Renders the new order at once; otherwise the next measurement would still find the old
    // layout.
    flushSync(() => {
      setDrag(undefined);
      if (to !== from) onMove(from, to);
    });
    // Let go at 130 with its new place at 100, the row starts 30 pixels too low and glides to 0.
    const rest = top - row.getBoundingClientRect().top;
    row.animate([{ translate: `0 ${rest}px` }, { translate: "0" }], { duration: 150, easing: "ease-out" });
  }

  function moveByKey(event: KeyboardEvent, from: number): void {
    const to = from + ({ ArrowUp: -1, ArrowDown: 1 }[event.key] ?? 0);
    if (to === from) return;
    // Comes before the range check, so an arrow key at either end of the list doesn't scroll the
    // page instead.
    event.preventDefault();
    if (to < 0 || to >= items.length) return;
    setMoved(items[from]);
    onMove(from, to);
  }

  /** Rows that the dragged one has passed make room for it. */
  function shiftOf(index: number): number {
    // With five rows, dragging 1 to 3 lifts rows 2 and 3 by the dragged height; dragging 3 to 1
    // lowers rows 1 and 2.
    if (!drag || index === drag.from) return 0;
    if (drag.from < index && index <= drag.to) return -drag.height;
    return drag.to <= index && index < drag.from ? drag.height : 0;
  }

  return (
    <>
      <ul ref={list} className={styles.list} data-dragging={drag !== undefined}>
        {items.map((item, index) => (
          <li
            key={item}
            className={styles.row}
            data-dragged={drag?.from === index}
            style={drag?.from === index ? undefined : { translate: `0 ${shiftOf(index)}px` }}
          >
            {renderItem(item)}
            <button
              type="button"
              className={styles.handle}
              aria-label={translate("list.move", [labelOf(item)])}
              onPointerDown={(event) => startDrag(event, index)}
              onKeyDown={(event) => moveByKey(event, index)}
            >
              <Icon icon={faGripVertical} size={16} />
            </button>
          </li>
        ))}
      </ul>
      <span className={styles.spoken} role="status">
        {moved && translate("list.moved", [labelOf(moved), items.indexOf(moved) + 1, items.length])}
      </span>
    </>
  );
}
