import { type PointerEvent, type Ref, useEffectEvent, useImperativeHandle, useRef, useState } from "react";
import { flushSync } from "react-dom";
import type { NoteEntry } from "@/model/notes/NoteEntry";
import { isMotionReduced } from "@/ui/motion/isMotionReduced";
import { CARD, comingPose, cssOfPose, gonePose, moveCard, type Pose, restingPose } from "./cardPoses";
import styles from "./NoteDeck.module.css";
import { NoteDeckCard } from "./NoteDeckCard";
import type { DrawNote } from "./openRandomNotes";

export interface NoteDeckHandle {
  /** Sends the top card away, unless the cards are moving. */
  swipeNext: () => void;
}

interface NoteDeckProps {
  notes: readonly NoteEntry[];
  draw: DrawNote;
  onDrag: (isDragging: boolean) => void;
  /** A card has left the deck, and the next one lies on top. */
  onNext: (gone: NoteEntry, top: NoteEntry) => void;
  ref: Ref<NoteDeckHandle>;
}

/** So far a card is pulled before it doesn't come back. */
const LET_GO = 4;

/** Cards to send away to either side; what was behind them moves up. */
export function NoteDeck({ notes, draw, onDrag, onNext, ref }: NoteDeckProps) {
  // The same note can lie in a small deck twice: cards have numbers of their own.
  const [cards, setCards] = useState(() => notes.map((note, id) => ({ id, note })));
  const deck = useRef<HTMLDivElement>(null);
  const isMoving = useRef(false);
  const pulled = useRef<Pose>(restingPose(0));

  /** Front first, as they lie in the list. */
  const elements = () => [...deck.current!.children] as HTMLElement[];

  const sendAway = useEffectEvent(async () => {
    if (isMoving.current) return;
    isMoving.current = true;
    try {
      const from = pulled.current;
      const drawn = await draw();
      const next = drawn ?? cards[0]!.note;
      flushSync(() => setCards([...cards, { id: cards.at(-1)!.id + 1, note: next }]));
      const [top, ...others] = elements();
      if (!isMotionReduced()) {
        const last = others.length - 1;
        await Promise.all([
          moveCard(top!, from, gonePose(from.x), 0, 0.5),
          ...others.map((card, depth) => {
            if (depth === last) return moveCard(card, comingPose, restingPose(depth), 0, 1);
            const start = Math.min((depth + 1) * 0.2, 0.7);
            return moveCard(card, restingPose(depth + 1), restingPose(depth), start, start + 0.3);
          }),
        ]);
      }
      pulled.current = restingPose(0);
      const gone = cards[0]!.note;
      flushSync(() => setCards((all) => all.slice(1)));
      for (const card of elements()) for (const animation of card.getAnimations()) animation.cancel();
      onNext(gone, cards[1]!.note);
    } finally {
      isMoving.current = false;
    }
  });
  useImperativeHandle(ref, () => ({ swipeNext: () => void sendAway() }), []);

  function pull(press: PointerEvent<HTMLElement>): void {
    if (isMoving.current || press.button !== 0) return;
    const card = press.currentTarget;
    const { offsetWidth, offsetHeight } = deck.current!;
    const listeners = new AbortController();
    const { signal } = listeners;
    let hasBegun = false;
    const move = (event: globalThis.PointerEvent) => {
      const way = event.clientX - press.clientX;
      if (!hasBegun && Math.abs(way) < 5) return;
      if (!hasBegun) {
        hasBegun = true;
        card.setPointerCapture(press.pointerId);
        onDrag(true);
      }
      const x = (way / (offsetWidth * (1 - CARD.width))) * 2;
      const y = ((event.clientY - press.clientY) / (offsetHeight * (1 - CARD.height))) * 2;
      pulled.current = { x, y, scale: 1, angle: x };
      card.style.transform = cssOfPose(pulled.current);
    };
    const release = async () => {
      listeners.abort();
      if (!hasBegun) return;
      onDrag(false);
      const { x } = pulled.current;
      if (Math.abs(x) > LET_GO) return sendAway();
      isMoving.current = true;
      const back = pulled.current;
      pulled.current = restingPose(0);
      if (!isMotionReduced()) await moveCard(card, back, restingPose(0), 0, 0.5);
      card.style.transform = cssOfPose(restingPose(0));
      for (const animation of card.getAnimations()) animation.cancel();
      isMoving.current = false;
    };
    addEventListener("pointermove", move, { signal });
    addEventListener("pointerup", release, { signal });
    addEventListener("pointercancel", release, { signal });
  }

  return (
    <div ref={deck} className={styles.deck}>
      {cards.map(({ id, note }, depth) => (
        <div
          key={id}
          className={styles.card}
          style={{ transform: cssOfPose(restingPose(depth)), zIndex: -depth }}
          inert={depth > 0}
          onPointerDown={depth === 0 ? pull : undefined}
        >
          <NoteDeckCard note={note} />
        </div>
      ))}
    </div>
  );
}
